/*
 * Sets up what the screens share and, between changes of screens, tells the player once that
 * saving has failed. on_calculating() looks for the news; told_of_failed_saving_ keeps it from
 * being told again.
 */
#include "gui/screens/screen_system.h"

#include "core/saved_file.h"
#include "framework/app/app_data_folder.h"
#include "framework/app/machine.h"
#include "gui/dialogs/choice_screen.h"
#include "lib/log.h"

namespace zarno::game::gui {
namespace {

LogRecord log_record() {
  // Made at the first call and kept for the later ones.
  static LogChannel channel("Quomb.ScreenSystem");
  return channel.record();
}

}  // namespace

ScreenSystem::ScreenSystem(vantel::App& app, core::ProfilesList& profiles)
    : vantel::ScreenSystem(app.Widgets()),
      app_(app),
      music_player_(app.Music()),
      cursor_manager_(app),
      session_(profiles, Plim::GetAppDataFolder()) {
  log_record() << "The screens can come.";
}

ScreenSystem::~ScreenSystem() {
  // Members are destroyed after this body, so the screens have to go here, while session, music
  // and cursors still exist.
  clear();
  log_record() << "The screens are gone.";
}

bool ScreenSystem::has_bad_news() const {
  const auto ask = [] { return std::string(core::saving_has_failed() ? "failed" : ""); };
  return !told_of_failed_saving_ && !Plim::AskMachine(ask).empty();
}

void ScreenSystem::on_calculating() {
  // During a change of screens the news waits; nothing is marked as told, so a later step finds it
  // again.
  if (is_changing() || !has_bad_news()) return;
  // Set before the dialog is pushed, so that the next step doesn't push another.
  told_of_failed_saving_ = true;
  const std::vector<ChoiceScreen::Choice> choices = {{"ok"}};
  push_modal_screen(
      std::make_shared<ChoiceScreen>(*this, "menu/saving-failed", choices, ChoiceScreen::Keys{0, 0}));
}

}  // namespace zarno::game::gui
