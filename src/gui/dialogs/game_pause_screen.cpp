/*
 * Closes the pause screen on a select press or the space bar.
 */
#include "gui/dialogs/game_pause_screen.h"

#include "platform/keys.h"

namespace zarno::game::gui {

GamePauseScreen::GamePauseScreen(ScreenSystem& screens)
    : ModalScreenWithText(screens, "menu/game-pause"), input_control_(control()) {
  input_control_.on_select_press = [this] { end_pause(); };
  input_control_.on_key_press = [this](int key) {
    if (key == platform::key::space) end_pause();
  };
}

void GamePauseScreen::end_pause() {
  // While another screen lies on top, a press leaves the pause in place.
  if (is_top()) close();
}

}  // namespace zarno::game::gui
