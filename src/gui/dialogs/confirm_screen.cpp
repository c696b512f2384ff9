/*
 * Leads the OK button through on_forward() and the cancel button through on_back(), as the keys
 * are, so that both ways obey the same check and end in answer().
 */
#include "gui/dialogs/confirm_screen.h"

namespace zarno::game::gui {

ConfirmScreen::ConfirmScreen(ScreenSystem& screens, const std::string& dialog_path)
    : ModalScreenWithText(screens, dialog_path),
      ok_button_(control(), dialog_path + "/ok"),
      cancel_button_(control(), dialog_path + "/cancel") {
  ok_button_.set_callback([this] { on_forward(); });
  cancel_button_.set_callback([this] { on_back(); });
}

void ConfirmScreen::answer(const std::function<void()>& callback) {
  close();
  // Without a callback the dialog just closes.
  if (callback) callback();
}

}  // namespace zarno::game::gui
