/*
 * Leads from logo to loading to main menu, where each screen gets a callback that pushes the next
 * one, and handles the way out. The callbacks hold this, so the controller must outlive the
 * screens it pushes. A request to close goes through may_close(), which either agrees or puts the
 * question; a confirmed question ends in do_exit().
 */
#include "gui/screens/session_controller.h"

#include "framework/app/app_data_folder.h"
#include "gui/config.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/screens/screen_system.h"
#include "gui/start/loading_screen.h"
#include "gui/start/logo_screen.h"

namespace zarno::game::gui {

using logic::GameActionId;

SessionController::SessionController(ScreenSystem& screens, core::ProfilesList& profiles)
    : screens_(screens), session_(profiles, Plim::GetAppDataFolder()) {}

void SessionController::start() {
  screens_.push_screen(std::make_shared<LogoScreen>(screens_, [this] { show_loading(); }));
}

void SessionController::show_loading() {
  screens_.push_screen(std::make_shared<LoadingScreen>(screens_, [this] { show_main_menu(); }));
}

void SessionController::show_main_menu() {
  screens_.cursor_manager().set_custom_cursors(config::custom_cursors.value());
  // One entry is enough to know whether there are any results; the defaults come in only when
  // there are none.
  if (session_.best_results(1).empty()) session_.load_default_best_results();
  screens_.push_screen(std::make_shared<MainMenuScreen>(screens_));
}

void SessionController::confirm_close() {
  // The weak pointer expires with the dialog, so repeated requests show one question, and a new
  // one can come after it has gone.
  if (!question_.expired()) return;
  const auto question = std::make_shared<ConfirmScreen>(screens_, "menu/confirm-close-game");
  question->set_notify([this] { do_exit(); });
  question_ = question;
  screens_.push_modal_screen(question);
}

bool SessionController::may_close() {
  const screens::Screen* const top = screens_.top_screen();
  // No question when the exit has begun, when there is no screen to put it over, or while the game
  // is loading.
  if (exiting_ || !top || dynamic_cast<const LoadingScreen*>(top)) return true;
  confirm_close();
  return false;
}

void SessionController::do_exit() {
  // Set before the packets go out, so that may_close() agrees from here on, even if asked while
  // they are handled.
  exiting_ = true;
  session_.packets_sender().send(GameActionId::level_screen_left);
  session_.packets_sender().send(GameActionId::exit);
}

}  // namespace zarno::game::gui
