#include "session_controller.h"

#include "gui/config.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/start/loading_screen.h"
#include "gui/start/logo_screen.h"
#include "lib/log.h"

namespace zarno::game {

using logic::GameActionId;

namespace {

void log_stage(const char* stage) {
  static LogChannel channel("Quomb.SingleSessionController");
  channel.record() << stage;
}

}  // namespace

void SessionController::start() {
  log_stage("The logo comes.");
  screens_.push_screen(std::make_shared<gui::LogoScreen>(screens_, [this] { show_loading(); }));
}

void SessionController::show_loading() {
  log_stage("The game is loaded.");
  screens_.push_screen(std::make_shared<gui::LoadingScreen>(screens_, [this] { show_main_menu(); }));
}

void SessionController::show_main_menu() {
  log_stage("The main menu comes.");
  screens_.cursor_manager().set_custom_cursors(gui::config::custom_cursors.value());
  core::Session& session = screens_.session();
  if (session.best_results(1).empty()) session.load_default_best_results();
  screens_.push_screen(std::make_shared<gui::MainMenuScreen>(
      screens_, gui::MainMenuScreen::Ways{.exit = [this] { confirm_close(); }}));
}

void SessionController::confirm_close() {
  if (!question_.expired()) return;
  const auto question = std::make_shared<gui::ConfirmScreen>(screens_, "menu/confirm-close-game");
  question->set_notify([this] { do_exit(); });
  if (auto* const asked = dynamic_cast<gui::BasicScreen*>(screens_.top_screen())) {
    asked->hold();
    question->set_on_cancel([asked] { asked->go_on(); });
  }
  question_ = question;
  screens_.push_modal_screen(question);
}

bool SessionController::may_close() {
  const vantel::BasicScreen* const top = screens_.top_screen();
  if (exiting_ || !top || dynamic_cast<const gui::LoadingScreen*>(top)) return true;
  confirm_close();
  return false;
}

void SessionController::do_exit() {
  static LogChannel channel("Quomb.SessionController");
  channel.record() << "The game ends.";
  exiting_ = true;
  logic::GamePacketSender& sender = screens_.session().packets_sender();
  sender.send<GameActionId::level_screen_left>();
  sender.send<GameActionId::exit>();
}

}  // namespace zarno::game
