#pragma once

#include <functional>

#include "gui/play_field/game_desktop.h"
#include "gui/screens/basic_screen.h"

namespace zarno::game::gui {

// A level on the screen, with its menu and its pauses. It begins by itself once it is shown; how it ends it
// tells whoever has opened it.
class GameScreen final : public BasicScreen {
 public:
  GameScreen(ScreenSystem& screens, const LevelInfo& level);
  ~GameScreen() override;

  // Called at the moment of victory. The level stays until the player goes on.
  void set_on_level_complete(std::function<void()> callback);
  // The player goes on after a victory; the screen is leaving.
  void set_on_continue(std::function<void()> callback);
  void set_on_level_failed(std::function<void()> callback) { on_level_failed_ = std::move(callback); }
  // The player goes back to the campaign's map; the level is saved, and the screen still there.
  void set_on_campaign(std::function<void()> callback);

  // The player leaves the level for the main menu; it is saved when the screen has gone.
  void set_on_exit(std::function<void()> callback) { on_exit_ = std::move(callback); }

  GameDesktop& game_desktop() { return desktop_; }

 private:
  void on_activated() override;
  void on_deactivated() override;
  void on_leaving() override { hold(); }
  void on_calculate(float dt) override;

  bool is_played();
  void hold();
  void pause_when_left();
  void show_pause();
  void show_game_break();
  void on_mission_failed();
  void leave();

  GameDesktop desktop_;
  bool started_ = false;
  bool held_ = false;
  bool app_active_ = true;
  std::function<void()> on_level_failed_;
  std::function<void()> on_exit_;
};

}  // namespace zarno::game::gui
