#pragma once

namespace zarno::game::gui {

class GameDesktop;

// Keeps a level that the player leaves, so that it goes on there, and how everything was when it began, so
// that it can begin again.
class LevelSaving {
 public:
  explicit LevelSaving(GameDesktop& desktop) : desktop_(desktop) {}

  // The level as it stands.
  void save();
  // Nothing when there is nothing to go on with: the level is over, or hasn't begun.
  void save_if_running();
  // Goes on with the saved level. False, and the game is reset, when there is none that can be used.
  bool load();

  void save_restart_point();
  // The player is as he was when the level began, and it isn't saved any more.
  void restore_restart_point();

 private:
  GameDesktop& desktop_;
};

}  // namespace zarno::game::gui
