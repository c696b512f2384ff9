#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "logic/places/place_position.h"

namespace zarno::game::logic {

class CompoundObj;
class DynamicObj;
class GamePacketSender;
class MaterialObj;

// Everything that the rules, the player's session and the screens tell each other. The second column is the
// record that comes with it; "asks" marks those whose receivers answer by writing into it.
enum class GameActionId : std::int32_t {
  level_time_mark = 0,
  lost_life_restored = 1,
  reserved = 2,
  animation = 3,               // GameActionAnimation
  light_source_change = 4,     // GameActionLightSourceChange
  objs_ready = 5,              // the level has its objects, new or from a saved game
  foul = 6,                    // too many bad clicks
  run_mini_game = 7,           // GameActionRunMiniGame
  before_take_obj = 8,         // GameActionBeforeTakeObj; asks
  take_obj = 9,                // GameActionTakeObj
  take_obj_score_prize = 10,   // GameActionData_TakeObjScorePrize; asks
  dyn_obj_unlock = 11,         // GameActionDynObjUnlock
  dyn_obj_state_changed = 12,  // GameActionData_DynObj
  ghost_appeared = 13,
  dyn_obj_enabled = 14,       // GameActionData_DynObj
  compound_obj_changed = 15,  // GameActionCompoundObjChanged
  tip_used = 16,
  mission_complete = 17,
  mini_game_complete = 18,
  gears_notice = 19,
  puzzle_notice = 20,
  pipe_notice = 21,
  rotamo_notice = 22,
  bad_click = 23,    // GameActionData_BadClick; asks
  level_click = 24,  // GameActionData_OnClick; asks, before the rules judge the click
  fairy_appeared = 25,
  campaign_complete = 26,
  level_may_end = 27,        // GameActionData_Bool; asks
  bonus_task_complete = 28,  // GameActionData_BonusTaskComplete
  bonus_task_failed = 29,
  confirm_take = 30,            // taking this would break the group that is being looked for
  take_confirmed = 31,          // GameActionData_Bool
  get_packet_sender = 32,       // GameActionData_GamePacketSender; asks
  erase_from_task = 33,         // GameActionData_EraseFromTask
  get_bonus_good_clicks = 34,   // GameActionData_BonusGoodClicks; asks
  get_bonus_without_tips = 35,  // GameActionData_BonusWithoutTips; asks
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

// One message. Sending is a call: when it returns, every receiver has dealt with the action. So the record
// stays with the sender, who can read the answers in it:
//
//   GameActionData_Bool may_end{true};
//   sender.send({GameActionId::level_may_end, may_end});
//   if (may_end.value) ...
class GameAction {
 public:
  GameAction(GameActionId id) : id_(id) {}
  template <class Data>
  requires(!std::is_const_v<Data>) GameAction(GameActionId id, Data& data) : id_(id), data_(&data) {}

  GameActionId id() const { return id_; }

  // Null when the action has no such record.
  template <class Data>
  Data* data() const {
    Data* const* data = std::any_cast<Data*>(&data_);
    return data ? *data : nullptr;
  }

 private:
  GameActionId id_;
  std::any data_;
};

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

struct GameActionData_GamePacketSender {
  GamePacketSender* game_packet_sender = nullptr;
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

}  // namespace zarno::game::logic
