#pragma once

#include "logic/game/game_action.h"

namespace zarno::game::gui {

class GameDesktop;

// What the player sees and hears of the game's actions, and what they cost or bring him. Those who subscribed
// to an action in the session have dealt with it before.
class ActionReactions {
 public:
  explicit ActionReactions(GameDesktop& desktop) : desktop_(desktop) {}

  void on_game_action(const logic::GameAction& action);

 private:
  void on_lost_life();
  void ask_whether_to_take();
  void on_foul();
  void on_run_mini_game(const logic::GameActionRunMiniGame& action);
  void on_take_obj(const logic::GameActionTakeObj& action);
  void pay(const logic::MaterialObj& obj);
  void on_dyn_obj_unlock(const logic::GameActionDynObjUnlock& action);
  void on_dyn_obj_state_changed(const logic::GameActionData_DynObj& action);
  void on_bonus_task_complete(int prize);
  void on_bonus_task_failed();
  void count_time();

  GameDesktop& desktop_;
};

}  // namespace zarno::game::gui
