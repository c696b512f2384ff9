#pragma once

#include "gui/controls/input_control.h"
#include "gui/screens/modal_screen_with_text.h"

namespace zarno::game::gui {

// Lies over a game that stands still, until the player clicks or presses the space bar.
class GamePauseScreen final : public ModalScreenWithText {
 public:
  explicit GamePauseScreen(ScreenSystem& screens);

 private:
  void end_pause();

  InputControl input_control_;
};

}  // namespace zarno::game::gui
