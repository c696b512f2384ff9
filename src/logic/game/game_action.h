#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "logic/places/place_position.h"

namespace zarno::game::gui {
struct GameActionData_Fairy;
struct GameActionData_Trophy;
}  // namespace zarno::game::gui

namespace zarno::game::logic {

class CompoundObj;
class DynamicObj;
class MaterialObj;

// Everything that the rules, the player's session and the screens tell each other. What comes with an action
// stands in the table of records below; "asks" marks those whose receivers answer by writing into it.
enum class GameActionId : std::int32_t {
  level_time_mark = 0,
  lost_life_restored = 1,
  reserved = 2,
  animation = 3,
  light_source_change = 4,
  objs_ready = 5,  // the level has its objects, new or from a saved game
  foul = 6,        // too many bad clicks
  run_mini_game = 7,
  before_take_obj = 8,  // asks
  take_obj = 9,
  take_obj_score_prize = 10,  // asks
  dyn_obj_unlock = 11,
  dyn_obj_state_changed = 12,
  ghost_appeared = 13,
  dyn_obj_enabled = 14,
  compound_obj_changed = 15,
  tip_used = 16,
  mission_complete = 17,
  mini_game_complete = 18,
  gears_notice = 19,
  puzzle_notice = 20,
  pipe_notice = 21,
  rotamo_notice = 22,
  bad_click = 23,    // asks
  level_click = 24,  // asks, before the rules judge the click
  fairy_appeared = 25,
  campaign_complete = 26,
  level_may_end = 27,  // asks
  bonus_task_complete = 28,
  bonus_task_failed = 29,
  confirm_take = 30,  // taking this would break the group that is being looked for
  take_confirmed = 31,
  // 32 is free
  erase_from_task = 33,
  get_bonus_good_clicks = 34,   // asks
  get_bonus_without_tips = 35,  // asks
  level_screen_left = 36,
  level_complete = 37,
  trophy_appeared = 38,
  trophy_preview = 39,
  logged_in = 40,
  logging_out = 41,
  exit = 42,
  sender_destroyed = 43,
};
inline constexpr int num_game_actions = 44;

struct GameActionAnimation {
  std::string animation;
  PlacePosition position;
  float time = 0;  // seconds
};

struct GameActionLightSourceChange {
  std::weak_ptr<MaterialObj> obj;
};

struct GameActionRunMiniGame {
  std::string type;
  std::string id;
  std::function<void(bool won)> on_finish;  // may come at any later time
};

struct GameActionBeforeTakeObj {
  MaterialObj& obj;
  int index;         // in the tasks list; -1 when the object is no task
  bool take = true;  // set to false, the object stays
};

struct GameActionTakeObj {
  MaterialObj& obj;
  bool item;  // it went to the inventory
};

struct GameActionData_TakeObjScorePrize {
  bool show = true;
  int score = 0;
};

struct GameActionDynObjUnlock {
  DynamicObj& obj;
  std::function<void()> on_unlocked;  // to be called when the object may open; at any later time
};

struct GameActionData_DynObj {
  std::weak_ptr<DynamicObj> obj;
};

struct GameActionCompoundObjChanged {
  CompoundObj& obj;
};

struct GameActionData_BadClick {
  bool add_error = true;      // it counts towards a foul
  bool reset_on_foul = true;  // after a foul the count starts anew
};

struct GameActionData_OnClick {
  bool free = true;  // nobody has used the click yet
};

struct GameActionData_Bool {
  bool value;
};

struct GameActionData_BonusTaskComplete {
  int score_prize;
};

struct GameActionData_EraseFromTask {
  int group;  // 1: it belonged to the bonus group; 0: to the others on show
  int index;
};

struct GameActionData_BonusGoodClicks {
  int prize = 0;
};

struct GameActionData_BonusWithoutTips {
  int prize = 0;
};

// The records that come with the actions; nothing comes with the others.
namespace records {

using enum GameActionId;
template <GameActionId id>
using Of = std::integral_constant<GameActionId, id>;

void record(...);
GameActionAnimation record(Of<animation>);
GameActionLightSourceChange record(Of<light_source_change>);
GameActionRunMiniGame record(Of<run_mini_game>);
GameActionBeforeTakeObj record(Of<before_take_obj>);
GameActionTakeObj record(Of<take_obj>);
GameActionData_TakeObjScorePrize record(Of<take_obj_score_prize>);
GameActionDynObjUnlock record(Of<dyn_obj_unlock>);
GameActionData_DynObj record(Of<dyn_obj_state_changed>);
GameActionData_DynObj record(Of<dyn_obj_enabled>);
GameActionCompoundObjChanged record(Of<compound_obj_changed>);
GameActionData_BadClick record(Of<bad_click>);
GameActionData_OnClick record(Of<level_click>);
GameActionData_Bool record(Of<level_may_end>);
GameActionData_BonusTaskComplete record(Of<bonus_task_complete>);
GameActionData_Bool record(Of<take_confirmed>);
GameActionData_EraseFromTask record(Of<erase_from_task>);
GameActionData_BonusGoodClicks record(Of<get_bonus_good_clicks>);
GameActionData_BonusWithoutTips record(Of<get_bonus_without_tips>);
gui::GameActionData_Fairy record(Of<fairy_appeared>);
gui::GameActionData_Trophy record(Of<trophy_appeared>);
gui::GameActionData_Trophy record(Of<trophy_preview>);

}  // namespace records

template <GameActionId id>
using GameActionRecord = decltype(records::record(records::Of<id>()));

// One message. Sending is a call: when it returns, every receiver has dealt with the action. So the record
// stays with the sender, who can read the answers in it:
//
//   GameActionData_Bool may_end{true};
//   sender.send<GameActionId::level_may_end>(may_end);
//   if (may_end.value) ...
class GameAction {
 public:
  template <GameActionId id>
  requires std::is_void_v<GameActionRecord<id>>
  static GameAction of() { return {id, nullptr}; }
  template <GameActionId id>
  static GameAction of(GameActionRecord<id>& record) {
    return {id, &record};
  }

  GameActionId id() const { return id_; }

  // The record; null when this is another action.
  template <GameActionId id>
  GameActionRecord<id>* as() const {
    return id == id_ ? static_cast<GameActionRecord<id>*>(record_) : nullptr;
  }

 private:
  GameAction(GameActionId id, void* record) : id_(id), record_(record) {}

  GameActionId id_;
  void* record_;
};

// Who hears an action takes its record, or nothing if he doesn't care for it.
template <class Handler, GameActionId id>
concept GameActionHandler = std::invocable<Handler&> ||
    requires(Handler handler, GameActionRecord<id>& record) {
  handler(record);
};

}  // namespace zarno::game::logic
