#pragma once

#include "gui/dialogs/confirm_screen.h"

namespace zarno::game::gui {

// Asks whether the player of the name shall go.
class ConfirmRemovePlayerScreen final : public ConfirmScreen {
 public:
  ConfirmRemovePlayerScreen(ScreenSystem& screens, const std::string& name);

 private:
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  vantel::StringSpot name_text_;
};

}  // namespace zarno::game::gui
