#pragma once

#include <memory>

#include "core/session/session.h"

namespace zarno::game::gui {

class ConfirmScreen;
class ScreenSystem;

// Keeps the player's session and leads the player into the game, from the logo to the main menu, and out of
// it again.
class SessionController {
 public:
  SessionController(ScreenSystem& screens, core::ProfilesList& profiles);

  core::Session& session() { return session_; }

  // Shows the logo. The rest follows by itself.
  void start();

  // Asks the player, unless the question is there already.
  void confirm_close();
  // False when the player has to answer first.
  bool may_close();
  // Without a question: tells everybody, who then save their things. The program closes after the step.
  void do_exit();
  bool exiting() const { return exiting_; }

 private:
  void show_loading();
  void show_main_menu();

  ScreenSystem& screens_;
  core::Session session_;
  std::weak_ptr<ConfirmScreen> question_;  // gone with the screen
  bool exiting_ = false;
};

}  // namespace zarno::game::gui
