#pragma once

#include <memory>
#include <optional>

#include "core/profiles/profiles_list.h"
#include "gui/screens/screen_system.h"
#include "session_controller.h"
#include "vantel/app/app.h"

namespace zarno::game {

// The game as a program: its names and folders, its data, its players and its screens.
class GameApp : public vantel::App {
 public:
  // Throws when the current folder has no "data/properties.xml".
  GameApp();
  // Everything is saved, however the game ends: the screens' and the session's things first, then the
  // players.
  ~GameApp() override;

  // From now on the logo waits for the main loop.
  void SetUpApp() override;

  gui::ScreenSystem* screen_system() override { return screens_.get(); }

 protected:
  bool should_quit() override;
  bool may_close() override;
  void StepUntilUpdate() override;

 private:
  void choose_screen_mode();
  void create_skins();
  void start_music();

  std::optional<core::ProfilesList> profiles_;
  std::unique_ptr<gui::ScreenSystem> screens_;
  std::optional<SessionController> session_controller_;
};

}  // namespace zarno::game
