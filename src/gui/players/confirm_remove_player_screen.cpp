/*
 * Adds the player's name, converted to wide text, to a confirmation screen and centres it across
 * the width.
 */
#include "gui/players/confirm_remove_player_screen.h"

#include "gui/screens/centered_text.h"
#include "platform/text.h"

namespace zarno::game::gui {

ConfirmRemovePlayerScreen::ConfirmRemovePlayerScreen(ScreenSystem& screens, const std::string& name)
    : ConfirmScreen(screens, "menu/confirm-remove-player"),
      name_text_(centered_text("menu/confirm-remove-player/name", platform::to_wide(name))) {
  name_text_.set_position({dimensions().width / 2, name_text_.position().y});
}

void ConfirmRemovePlayerScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  // The base goes first, so that the name lies over it.
  ConfirmScreen::on_screen_control_draw(graphics);
  name_text_.draw(graphics);
}

}  // namespace zarno::game::gui
