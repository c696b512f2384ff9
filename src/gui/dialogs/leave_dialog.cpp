/*
 * Builds a choice dialog whose actions open the options or close the given screen.
 */
#include "gui/dialogs/leave_dialog.h"

#include "gui/dialogs/choice_screen.h"
#include "gui/options/options_screen.h"

namespace zarno::game::gui {

void ask_whether_to_leave(BasicScreen& screen) {
  ScreenSystem& screens = screen.screen_system();
  const auto open_options = [&screens] {
    screens.push_modal_screen(std::make_shared<OptionsScreen>(screens));
  };
  const std::vector<ChoiceScreen::Choice> choices = {
      {"continue"}, {"options", open_options}, {"exit", [&screen] { screen.close(); }}};
  // Back makes choice 0, "continue", which has no action and so just closes the dialog. The
  // actions hold references, so the screen and its system must outlive it.
  screens.push_modal_screen(
      std::make_shared<ChoiceScreen>(screens, "menu/game-break", choices, ChoiceScreen::Keys{.back = 0}));
}

}  // namespace zarno::game::gui
