#pragma once

#include <functional>
#include <vector>

#include "gui/play_field/level_end.h"
#include "gui/screens/modal_screen_with_text.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// Tells the player what a won level has brought him and how good he was, and asks where to go from here.
class LevelCompleteScreen final : public ModalScreenWithText {
 public:
  struct Result {
    int score_before;
    std::vector<BonusRow> rows;
    int total;
    int place;  // among the level's best results; 0 for none
  };

  // The desktop must live longer. `on_continue` is called when the player goes on; the screen is leaving
  // then.
  LevelCompleteScreen(ScreenSystem& screens, GameDesktop& desktop, const Result& result,
                      std::function<void()> on_continue);

 private:
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void add_line(const std::string& node, const std::u16string& text, math::Vector2<int> offset = {});
  void ask_for_restart(GameDesktop& desktop);

  std::vector<vantel::TextSpot> lines_;
  vantel::ImageTextPushButton continue_button_;
  vantel::ImageTextPushButton restart_button_;
  vantel::ImageTextPushButton records_button_;
};

}  // namespace zarno::game::gui
