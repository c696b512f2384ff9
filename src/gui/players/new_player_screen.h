#pragma once

#include <functional>

#include "gui/screens/basic_screen.h"
#include "vantel/controls/edit_box.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::gui {

// A new player writes a name here and is logged in with it.
class NewPlayerScreen final : public BasicScreen {
 public:
  // The very first player can't cancel it.
  NewPlayerScreen(ScreenSystem& screens, bool cancel_allowed);

  // Called when the player is there and the screen is on its way out.
  void set_notify(std::function<void()> callback) { notify_ = std::move(callback); }

 private:
  void on_activated() override;
  void on_forward() override;
  void on_back() override;
  void on_screen_control_draw(Plim::Graphics& graphics) override { prompt_text_.draw(graphics); }

  // Empty while the text is no name for a new player.
  std::string name() const;

  std::function<void()> notify_;
  bool cancel_allowed_;
  vantel::EditBox name_edit_;
  vantel::ImageTextPushButton ok_button_;
  vantel::ImageTextPushButton cancel_button_;
  vantel::TextSpot prompt_text_;
};

}  // namespace zarno::game::gui
