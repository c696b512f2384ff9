/*
 * Offers the ways on from the main menu as buttons and leaves the larger ones to callbacks given
 * by its creator. Texts, logos and buttons are set up once at construction, while the greeting and
 * the state of the gallery button follow the session on each activation.
 */
#pragma once

#include <functional>
#include <vector>

#include "gui/controls/input_control.h"
#include "gui/painting/painter.h"
#include "gui/screens/basic_screen.h"
#include "gui/screens/button_brackets.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/spots/image_spot.h"
#include "vantel/spots/string_spot.h"

namespace zarno::game::gui {

// Where the game begins and where every way leads back to. It makes sure that a player is logged in.
class MainMenuScreen final : public BasicScreen {
 public:
  // Where the player can go from here.
  struct Ways {
    std::function<void()> play;
    std::function<void()> trophy_room;
    std::function<void()> gallery;
    std::function<void()> exit;
  };

  // Each of the four ways goes to the button of the same name.
  MainMenuScreen(ScreenSystem& screens, const Ways& ways);

 private:
  void on_activated() override;
  void on_calculate(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void ensure_player();
  void build_menu_strings();
  void draw_version(const Plim::Graphics& graphics) const;

  vantel::ImageTextPushButton play_button_;
  vantel::ImageTextPushButton options_button_;
  vantel::ImageTextPushButton results_button_;
  vantel::ImageTextPushButton exit_button_;
  vantel::ImageTextPushButton logoff_button_;
  vantel::ImageTextPushButton trophy_room_button_;
  vantel::ImageTextPushButton gallery_button_;
  InputControl input_control_;
  // Receives this screen while the members below are not yet constructed.
  Painter painter_;
  // Gets the player's name on activation and is drawn only while someone is logged in.
  vantel::StringSpot welcome_text_;
  vantel::ImageSpot publisher_logo_;
  vantel::ImageSpot developer_logo_;
  std::vector<vantel::StringSpot> menu_strings_;
  std::shared_ptr<const Plim::Image> title_;
  ButtonBrackets brackets_;
};

}  // namespace zarno::game::gui
