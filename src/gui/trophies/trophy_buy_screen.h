#pragma once

#include "framework/shared_images.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/trophies/trophy.h"

namespace zarno::game::gui {

// Asks whether the player wants the trophy at its price. He can only say yes when he has the score.
class TrophyBuyScreen final : public ConfirmScreen {
 public:
  TrophyBuyScreen(ScreenSystem& screens, const Trophy& trophy);

 private:
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  Plim::SharedImageRef icon_;
  math::Point2<int> icon_position_;
};

}  // namespace zarno::game::gui
