/*
 * Builds, searches and empties the list of objects that make up a level. Building starts from an
 * empty list and puts in the dynamic objects first, then the generated ones, which may belong to
 * them. Removal takes two steps: `remove_obj` marks an object and cuts it off from clicks, and
 * `drop_removed_objs` later takes the marked ones out of the list. An object that the player takes
 * passes through `before_take_obj`, `take_obj` and `remove_obj` in turn, with the subscribers told
 * on the way.
 */
#include <algorithm>
#include <optional>
#include <string>
#include <utility>

#include "lib/exception.h"
#include "lib/log.h"
#include "logic/bonuses/bonus_good_clicks.h"
#include "logic/bonuses/bonus_group.h"
#include "logic/bonuses/bonus_without_tips.h"
#include "logic/game/game.h"
#include "logic/objs/animated_obj.h"
#include "logic/objs/compound_obj.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/static_obj.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/tasks/tasks_list.h"

namespace zarno::game::logic {
namespace {

// Two objects in one position; nothing when each has its own.
std::optional<std::string> objs_in_one_position(const std::vector<ObjPlacement>& placements) {
  // Each placement is compared only with those after it, so a pair is tested once. When a, b and c
  // lie at p, q and p, the result is "a and c".
  for (auto placement = placements.begin(); placement != placements.end(); ++placement) {
    const auto is_same = [&](const ObjPlacement& other) { return other.position == placement->position; };
    const auto other = std::find_if(placement + 1, placements.end(), is_same);
    if (other != placements.end()) return placement->obj_name + " and " + other->obj_name;
  }
  return std::nullopt;
}

// The kind decides the cast, so it must agree with the real class of `data`. Dynamic objects give
// null: they are made from the level's marking in `create_level_objs`, not from a placement.
std::shared_ptr<MaterialObj> make_obj(const ObjData& data, ObjPlacement placement,
                                      std::weak_ptr<DynamicObj> holder) {
  switch (data.kind()) {
    case ObjKind::static_obj:
      return std::make_shared<StaticObj>(std::move(placement), std::move(holder));
    case ObjKind::animated_obj:
      return std::make_shared<AnimatedObj>(std::move(placement), std::move(holder),
                                           static_cast<const AnimatedObjData&>(data));
    case ObjKind::compound_obj:
      return std::make_shared<CompoundObj>(std::move(placement), std::move(holder),
                                           static_cast<const CompoundObjData&>(data));
    case ObjKind::dynamic_obj:
      break;
  }
  return nullptr;
}

}  // namespace

void Game::set_editor_mode(EditorMode mode) {
  // Setting the same mode again must not rebuild a running level. Before the start the mode is
  // only remembered.
  if (mode == editor_mode_) return;
  editor_mode_ = mode;
  if (started_) create_level_objs();
}

void Game::create_level_objs() {
  drop_all_objs();
  windows_ = LevelWindows(marking_.description().windows);
  planes_ = Planes(marking_.description().planes);
  // These must be in the list before any placement is turned into an object, because
  // `create_level_obj` looks up the holder there by its id.
  for (const DynObjInfo& info : marking_.dyn_objs()) add_obj(std::make_shared<DynamicObj>(info));

  if (editor_mode_ == EditorMode::play) {
    const GeneratedObjs generated = marking_.generate_objs(*objs_data_, play_params_);
    tasks_list_ = generated.tasks_list;
    tasks_list_->connect(*this);
    // Tested before the loop below, so when this throws, none of the generated placements has
    // become an object yet.
    if (const auto objs = objs_in_one_position(generated.placements)) {
      throw_runtime_error("The level " + marking_.fname() + " has " + *objs + " in one position.");
    }
    for (const ObjPlacement& placement : generated.placements) create_level_obj(placement);
  }
  // This searches the list, so it has to follow the creation of the objects. It comes before
  // `objs_ready` so that receivers find the necessary object already disabled.
  set_necessary_obj_enabled(false);
  send_action<GameActionId::objs_ready>();
}

// The editor's view has none; nor has the play after it, which is only a trial.
void Game::add_bonuses() {
  add_obj(std::make_shared<BonusGroup>());
  add_obj(std::make_shared<BonusGoodClicks>());
  add_obj(std::make_shared<BonusWithoutTips>());
}

std::shared_ptr<MaterialObj> Game::create_level_obj(ObjPlacement placement) {
  const auto data = objs_data_->obj_data(placement.obj_name);
  if (!ZARNO_EXPECT(data)) return nullptr;
  placement.fit_picture(creator_->objs_data_reader().image_params(data->presentation_name()));
  std::weak_ptr<DynamicObj> holder;
  // The holder stays empty when the placement names no dynamic object, and also when no object has
  // that id.
  if (!placement.dyn_obj_id.empty()) holder = dyn_obj_by_id(placement.dyn_obj_id);
  const std::shared_ptr<MaterialObj> obj = make_obj(*data, std::move(placement), std::move(holder));
  if (ZARNO_EXPECT(obj)) add_obj(obj);
  return obj;
}

// It can be opened once everything is found. Levels with two windows hold it twice.
void Game::set_necessary_obj_enabled(bool enabled) {
  if (!tasks_list_ || !tasks_list_->necessary_action().exists()) return;
  const std::string id = tasks_list_->necessary_action().dyn_obj_id;
  // The loop goes on after a match, since `dyn_obj_by_id` would give only the first of two objects
  // with the same id.
  for (const auto& obj : objs_) {
    auto* const dynamic = dynamic_cast<DynamicObj*>(obj.get());
    if (dynamic && dynamic->id() == id) dynamic->set_enabled(enabled);
  }
}

void Game::add_obj(const std::shared_ptr<Obj>& obj) {
  objs_.push_back(obj);
  adopt(obj);
}

void Game::adopt(const std::shared_ptr<Obj>& obj) {
  obj->set_game(this);
  // The creator has to hear of the object before `update_shape`, as it is asked for the shape
  // next.
  if (creator_) creator_->obj_created(obj);
  obj->update_shape();
}

// The object stays in `objs_` for now, so references to it and loops over the list remain valid,
// and so do the raw pointers in `removed_objs_`. Its click zone and its selection end at once.
void Game::remove_obj(Obj& obj) {
  removed_objs_.insert(&obj);
  click_zones_.forget(obj);
  if (selected_obj().get() == &obj) pairs_judge_.deselect();
}

void Game::drop_removed_objs() {
  if (removed_objs_.empty()) return;
  for (auto next = objs_.begin(); next != objs_.end();) {
    if (!removed_objs_.contains(next->get())) {
      ++next;
      continue;
    }
    // Holding the pointer here keeps the object alive after it has left the list, until it has
    // lost its game and the creator has been told.
    const std::shared_ptr<Obj> obj = std::move(*next);
    next = objs_.erase(next);
    obj->set_game(nullptr);
    if (creator_) creator_->obj_removed(obj);
  }
  removed_objs_.clear();
}

void Game::drop_all_objs() {
  objs_.remove(nullptr);  // of a level that couldn't be read
  // Others may still share these objects, so each loses its link to the game before the list lets
  // go of it. Unlike `drop_removed_objs`, this sends the creator no `obj_removed`.
  for (const auto& obj : objs_) obj->set_game(nullptr);
  objs_.clear();
  removed_objs_.clear();
  click_zones_.clear();
}

// Needs a tasks list. The send returns only after the receivers have run, so `before.take` then
// holds their answer. A receiver may also have removed the object meanwhile, which is why
// `take_obj` tests for that again.
void Game::before_take_obj(MaterialObj& obj) {
  if (is_removed(obj)) return;
  GameActionBeforeTakeObj before{obj, tasks_list_->index_of(obj)};
  send_action<GameActionId::before_take_obj>(before);
  if (before.take) take_obj(obj);
}

void Game::take_obj(MaterialObj& obj) {
  if (is_removed(obj)) return;
  const bool item = obj.is_item();
  // The item enters the inventory before the action goes out, so receivers already find it there.
  // The object is marked as removed only after they have seen it.
  if (item) inventory_.add_item(obj.name());
  GameActionTakeObj taken{obj, item};
  send_action<GameActionId::take_obj>(taken);
  remove_obj(obj);
}

std::shared_ptr<DynamicObj> Game::dyn_obj_by_id(const std::string& id) const {
  for (const auto& obj : objs_) {
    auto dynamic = std::dynamic_pointer_cast<DynamicObj>(obj);
    if (dynamic && dynamic->id() == id) return dynamic;
  }
  return nullptr;
}

std::shared_ptr<DynamicObj> Game::dyn_obj_at(int index) const {
  for (const auto& obj : objs_) {
    auto dynamic = std::dynamic_pointer_cast<DynamicObj>(obj);
    // The index counts dynamic objects only, since it is not touched when the cast fails. With
    // static, A, static, B and index 1, A lowers it to 0 and B is returned. An index beyond the
    // last one gives null.
    if (dynamic && index-- == 0) return dynamic;
  }
  return nullptr;
}

void Game::set_dyn_obj_in_separate_window(DynamicObj& obj) {
  if (play_params_.play_mode == PlayMode::search_differences) {
    expectation_failed("play_params().play_mode() != search_differences");
  }
  // Only one close-up is open at a time. Moving the old one to its next state is expected to close
  // it, which has to clear the pointer before the new one is stored.
  if (const auto open = dyn_obj_in_separate_window_.lock()) {
    open->next_state();
    ZARNO_EXPECT(dyn_obj_in_separate_window_.expired());
  }
  dyn_obj_in_separate_window_ = std::static_pointer_cast<DynamicObj>(obj.shared_from_this());
}

void Game::clear_dyn_obj_in_separate_window(DynamicObj& obj) {
  if (ZARNO_EXPECT(dyn_obj_in_separate_window_.lock().get() == &obj)) dyn_obj_in_separate_window_.reset();
}

bool Game::obj_in_active_window(const MaterialObj& obj) const {
  const auto window = dyn_obj_in_separate_window_.lock();
  // Without a close-up every object counts as active. With one, only the close-up itself and the
  // objects held directly by it do; an object without a holder does not.
  return !window || &obj == window.get() || obj.holder().lock() == window;
}

}  // namespace zarno::game::logic
