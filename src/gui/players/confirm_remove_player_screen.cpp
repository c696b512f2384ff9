#include "gui/players/confirm_remove_player_screen.h"

#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

using vantel::skin;

ConfirmRemovePlayerScreen::ConfirmRemovePlayerScreen(ScreenSystem& screens, const std::string& name)
    : ConfirmScreen(screens, "menu/confirm-remove-player") {
  const std::string node = "menu/confirm-remove-player/name";
  name_text_.set_font(skin().text_font(node + "/font"));
  name_text_.set_color(skin().color(node));
  name_text_.set_text(platform::to_wide(name));
  name_text_.set_centered(true);
  name_text_.set_position({dimensions().width / 2, skin().position(node).y});
}

void ConfirmRemovePlayerScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  ConfirmScreen::on_screen_control_draw(graphics);
  name_text_.draw(graphics);
}

}  // namespace zarno::game::gui
