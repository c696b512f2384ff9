#pragma once

#include <array>

#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

class GameDesktop;

// Shows what is to be found next. While the tip isn't charged, the player can buy it instead, if the skin
// offers that; the button looks different then. Once everything is found it says so.
class GameTipButton final : public vantel::ImageTextPushButton {
 public:
  GameTipButton(GameDesktop& desktop, const std::string& skin_path);

  // The charge may have changed.
  void update();
  std::shared_ptr<const Plim::Image> picture() const { return face_image(state_kind()); }

 private:
  bool is_all_found() const;
  bool is_for_sale() const;
  void on_click();
  void offer_tip();

  GameDesktop& desktop_;
  Faces tip_faces_;
  Faces buy_faces_;
};

}  // namespace zarno::game::gui
