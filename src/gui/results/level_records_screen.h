/*
 * Shows one level's scores, taken when the screen is made, until the ok button or the back action
 * closes it.
 */
#pragma once

#include "gui/results/results_table.h"
#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// The best players of one level.
class LevelRecordsScreen final : public BasicScreen {
 public:
  LevelRecordsScreen(ScreenSystem& screens, InternedString level);

 private:
  void on_back() override { close(); }
  void on_screen_control_draw(Plim::Graphics& graphics) override { table_.draw(graphics); }

  vantel::ImageTextPushButton ok_button_;
  ResultsTable table_;
};

}  // namespace zarno::game::gui
