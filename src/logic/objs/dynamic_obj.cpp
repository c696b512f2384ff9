/*
 * Moves an object through its states, with an optional lock, movement and separate window. A click
 * on an unlocked object leads to `change_state`, which either goes straight to `next_state` or
 * lets `on_update` play the movement first. A locked one needs its key or a won mini-game;
 * `unlock` then waits for the game's callback, and `on_unlocked` asks the next `on_update` to open
 * it. `enabled_` is off during movement and unlocking, so clicks can't start a second change.
 */
#include "logic/objs/dynamic_obj.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/game/game.h"
#include "logic/objs_data/obj_data.h"
#include "logic/places/checked_reading.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {
namespace {

ObjPlacement placement_of(const DynObjInfo& info) {
  ObjPlacement placement;
  placement.obj_name = info.obj_name;
  // Needs at least one state; the object begins at the first.
  placement.position = info.states.front().position;
  return placement;
}

}  // namespace

// The base is initialized before `info_`, so `placement_of` still reads the whole `info` before it
// is moved from.
DynamicObj::DynamicObj(DynObjInfo info) : MaterialObj(placement_of(info)), info_(std::move(info)) {
  // A mini-game implies a lock, even if the data doesn't say so.
  info_.locked = info_.locked || info_.has_mini_game();
}

std::weak_ptr<DynamicObj> DynamicObj::weak() {
  // Works only once a shared pointer owns the object, so not from the constructor.
  return std::static_pointer_cast<DynamicObj>(shared_from_this());
}

bool DynamicObj::at_final_state() const {
  if (game()->editor_mode() == Game::EditorMode::marking) return false;
  // With three states, index 1 still has a successor and index 2 is final, unless the states are
  // cyclic. In marking mode no state is final, so an editor can go on stepping.
  if (state_index_ + 1 < num_states()) return false;
  const auto data = std::dynamic_pointer_cast<const DynamicObjData>(obj_data());
  return ZARNO_EXPECT(data) && !data->states_cyclic;
}

void DynamicObj::set_enabled(bool enabled) {
  // Enabling is refused during a movement or an unlocking, as both switch it on again themselves.
  // Disabling is possible at such times too.
  if (enabled == enabled_ || (enabled && (moving_ || unlock_pending_))) return;
  enabled_ = enabled;
  if (!enabled_) return;
  GameActionData_DynObj action{weak()};
  game()->send_action<GameActionId::dyn_obj_enabled>(action);
}

void DynamicObj::take_levels(const std::vector<DynObjState>& states) {
  for (std::size_t i = 0; i < std::min(states.size(), info_.states.size()); ++i)
    info_.states[i].position.level = states[i].position.level;
  // Only the level is taken over, since the object may be halfway through a movement and away from
  // its state's position.
  PlacePosition here = position();
  here.level = state().position.level;
  set_position(here);
}

void DynamicObj::change_state() {
  if (at_final_state() || !ZARNO_EXPECT(enabled_)) return;
  if (state().movement.empty()) return next_state();
  interpolators_.set_movement(state().movement);
  moving_ = true;
  enabled_ = false;
}

void DynamicObj::next_state() {
  if (at_final_state()) return;
  if (state().separate_window) {
    // Comes before the index changes, while `state()` is still the one that is shown in the
    // window.
    game()->clear_dyn_obj_in_separate_window(*this);
    if (shape()) shape()->reset();
  }
  moving_ = false;
  state_index_ = next_index();
  // Depends on the new index: on reaching a final state the object stops taking clicks.
  enabled_ = !at_final_state();
  set_position(state().position);
  if (state().separate_window) game()->set_dyn_obj_in_separate_window(*this);

  GameActionData_DynObj action{weak()};
  game()->send_action<GameActionId::dyn_obj_state_changed>(action);
  if (const auto& tasks_list = game()->tasks_list()) tasks_list->on_dyn_obj_opened(*this);
}

bool DynamicObj::on_click() {
  const bool light_changed = MaterialObj::on_click();
  if (!enabled_) return light_changed;
  if (!info_.locked) {
    // A click beside its window closes it.
    if (state().separate_window) return light_changed;
    change_state();
    return true;
  }
  if (info_.has_mini_game()) {
    // Holds the object weakly, so a running mini-game doesn't keep it alive. The check of the lock
    // makes a second report of a win do nothing.
    GameActionRunMiniGame mini_game{info_.mini_game_type, info_.mini_game_id, [obj = weak()](bool won) {
                                      const auto self = obj.lock();
                                      if (won && self && self->game() && self->info_.locked) self->unlock();
                                    }};
    game()->send_action<GameActionId::run_mini_game>(mini_game);
    return true;
  }
  if (!game()->inventory().remove_item(info_.key_name)) return light_changed;
  unlock();
  return true;
}

void DynamicObj::unlock() {
  info_.locked = false;
  enabled_ = false;
  unlock_pending_ = true;
  GameActionDynObjUnlock action{*this, [obj = weak()] {
                                  if (const auto self = obj.lock()) self->on_unlocked();
                                }};
  game()->send_action<GameActionId::dyn_obj_unlock>(action);
}

void DynamicObj::on_unlocked() {
  // The callback and `load` can both get here; the flag lets only the first call for an unlocking
  // take effect.
  if (!unlock_pending_) return;
  unlock_pending_ = false;
  enabled_ = true;
  // Opening is left to the next `on_update`, so the callback itself doesn't change the state.
  // `enabled_` has to be on by then, as `change_state` insists on it.
  open_requested_ = true;
}

void DynamicObj::on_update(float dt) {
  MaterialObj::on_update(dt);
  if (open_requested_) {
    open_requested_ = false;
    change_state();
  }
  if (moving_) move(dt);
  if (enabled_ && !state().separate_window && is_under_mouse() && game()->obj_in_active_window(*this)) {
    const bool opens_window = info_.states[next_index()].separate_window;
    game()->set_cursor_kind(info_.locked   ? CursorKind::lock
                            : opens_window ? CursorKind::magnify
                                           : CursorKind::lock_open);
  }
}

void DynamicObj::move(float dt) {
  // Tested before the interpolators advance, so the last step of the movement is set in one update
  // and the state changes in the next.
  if (interpolators_.finished()) return next_state();
  interpolators_.update(dt);
  const MovementData& movement = interpolators_.movement();
  // Starts from the current state's position, so what the movement doesn't animate keeps the
  // state's value: with angles alone, the object turns on the spot.
  PlacePosition position = state().position;
  if (!movement.positions.empty()) position.position = math::Point2<float>{} + interpolators_.position();
  if (!movement.angles.empty()) position.image.set_angle(interpolators_.angle());
  if (!movement.alphas.empty()) position.image.alpha = interpolators_.alpha();
  set_position(position);
}

std::vector<PlacePosition> DynamicObj::positions() const {
  std::vector<PlacePosition> positions;
  for (const DynObjState& state : states()) positions.push_back(state.position);
  return positions;
}

void DynamicObj::save(io::OStream& out) const {
  MaterialObj::save(out);
  out.write_u8(0) << info_.id << info_.states;
  out.write_u8(0) << std::int32_t{moving_ ? moving_motion : 0} << state_index_ << enabled_ << info_.locked;
  out << info_.key_name << info_.mini_game_type << info_.mini_game_id << interpolators_ << open_requested_
      << unlock_pending_;
}

void DynamicObj::load(io::IStream& in) {
  MaterialObj::load(in);
  in.read_u8();
  in >> info_.id >> info_.states;
  in.read_u8();
  std::int32_t motion{};
  in >> motion >> state_index_ >> enabled_ >> info_.locked;
  in >> info_.key_name >> info_.mini_game_type >> info_.mini_game_id >> interpolators_ >> open_requested_ >>
      unlock_pending_;
  info_.obj_name = name();
  // `save` writes `moving_motion` for a moving object and 0 otherwise; other values count as
  // standing still.
  moving_ = motion == moving_motion;
  if (state_index_ < 0 || state_index_ >= num_states()) refuse(in, "A dynamic object is damaged.");
  // Nobody shows any more how it is opened.
  on_unlocked();
}

}  // namespace zarno::game::logic
