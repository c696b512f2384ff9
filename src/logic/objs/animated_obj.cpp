/*
 * Runs an object through its states by clicks. A click starts the animation and hides the picture;
 * `on_update` waits for the end by play time, leaves the state's new object behind and moves on to
 * the next state. `states_` and `spawned_` run in parallel, with `states_.current` as the index
 * into both.
 */
#include "logic/objs/animated_obj.h"

#include "lib/io/ostream.h"
#include "logic/game/game.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

using Limitation = AnimatedObjData::State::Limitation;

AnimatedObj::AnimatedObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder,
                         const AnimatedObjData& data)
    : MaterialObj(std::move(placement), std::move(holder)), states_(data.states) {
  // `state()` reads the list without a check, so there must be at least one state.
  if (states_.list.empty()) states_.list.emplace_back();
  spawned_.resize(states_.list.size());
}

bool AnimatedObj::is_clickable() const {
  if (animating_) return false;
  // The state before the current one, wrapping at the start: with three states, 0 gives 2 and 2
  // gives 1. Its spawned object, while it exists, blocks clicks under `disable_parent`.
  const int previous = (states_.current == 0 ? static_cast<int>(states_.list.size()) : states_.current) - 1;
  if (limitation_ == Limitation::disable_parent && !spawned_[previous].obj.expired()) return false;
  return !state().animation.empty();
}

bool AnimatedObj::on_click() {
  const bool light_changed = MaterialObj::on_click();
  if (!is_clickable()) return light_changed;
  presentation_.clear();
  animating_ = true;
  animation_end_ = game()->play_time() + state().animation_time;
  GameActionAnimation animation{state().animation, position(), state().animation_time};
  game()->send_action<GameActionId::animation>(animation);
  return true;
}

void AnimatedObj::on_update(float dt) {
  MaterialObj::on_update(dt);
  if (animating_ && game()->play_time() >= animation_end_) {
    animating_ = false;
    // Must come before `next()`, because the new object is described by the state that is ending.
    // The count keeps a state that is reached again from spawning twice.
    if (!state().obj_new_name.empty() && spawned_[states_.current].count == 0) leave_obj_behind();
    states_.next();
    presentation_ = state().presentation;
  }
  if (is_under_mouse() && is_clickable()) game()->set_cursor_kind(CursorKind::lock_open);
}

void AnimatedObj::leave_obj_behind() {
  const auto move = [this](PlacePosition& position) {
    position.position = position.position + state().obj_new_position_delta;
    ++position.level;
  };
  // Starts from a copy of this object's own placement, so whatever isn't overwritten here passes
  // to the new object.
  ObjPlacement placement = this->placement();
  placement.obj_name = state().obj_new_name;
  placement.position = position();
  placement.light = false;
  placement.score_group = -1;
  move(placement.position);
  for (PlacePosition& position : placement.positions) move(position);

  Spawned& spawned = spawned_[states_.current];
  spawned.obj = game()->create_level_obj(placement);
  ++spawned.count;
  limitation_ = state().obj_new_limitation;
}

void AnimatedObj::update_shape() {
  MaterialObj::update_shape();
  // A shape update during the animation must not bring the hidden picture back.
  if (!animating_) presentation_ = state().presentation;
}

void AnimatedObj::Spawned::save(io::OStream& out) const {
  out << obj << count;
}

void AnimatedObj::Spawned::load(io::IStream& in) {
  in >> obj >> count;
}

void AnimatedObj::save(io::OStream& out) const {
  MaterialObj::save(out);
  out.write_u8(0) << presentation_ << states_ << spawned_ << animating_ << animation_end_
                  << static_cast<std::int32_t>(limitation_);
}

void AnimatedObj::load(io::IStream& in) {
  MaterialObj::load(in);
  in.read_u8();
  std::int32_t limitation{};
  in >> presentation_ >> states_ >> spawned_ >> animating_ >> animation_end_ >> limitation;
  limitation_ = static_cast<Limitation>(limitation);
  // A shorter `spawned_` would be read past its end, as it is indexed by the current state.
  if (spawned_.size() != states_.list.size()) refuse(in, "An animated object is damaged.");
}

}  // namespace zarno::game::logic
