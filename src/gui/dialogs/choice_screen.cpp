/*
 * Makes a button for each choice and leads buttons and keys alike through choose() with the
 * choice's number.
 */
#include "gui/dialogs/choice_screen.h"

namespace zarno::game::gui {

ChoiceScreen::ChoiceScreen(ScreenSystem& screens, const std::string& dialog_path, std::vector<Choice> choices,
                           Keys keys)
    : ModalScreenWithText(screens, dialog_path), choices_(std::move(choices)), keys_(keys) {
  for (int i = 0; const Choice& choice : choices_)
    buttons_.emplace_back(control(), dialog_path + "/" + choice.button).set_callback([this, i = i++] {
      choose(i);
    });
}

void ChoiceScreen::choose(int number) {
  if (number < 0) return;
  // choices_ is read after close(), so the screen has to outlive that call. A choice without an
  // action just closes.
  close();
  if (const auto& action = choices_[static_cast<std::size_t>(number)].action) action();
}

}  // namespace zarno::game::gui
