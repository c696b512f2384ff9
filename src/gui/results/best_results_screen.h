/*
 * Shows the session's best results in a table drawn over the screen, with one button to leave and
 * one to clear.
 */
#pragma once

#include "gui/results/results_table.h"
#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// The best players of the whole game.
class BestResultsScreen final : public BasicScreen {
 public:
  explicit BestResultsScreen(ScreenSystem& screens);

 private:
  void on_activated() override;
  void on_back() override { close(); }
  void on_screen_control_draw(Plim::Graphics& graphics) override { table_.draw(graphics); }

  // Reads the session anew, and switches the clear button off when there is nothing to clear.
  void fill();
  void ask_whether_to_clear();

  vantel::ImageTextPushButton cancel_button_;
  vantel::ImageTextPushButton clear_button_;
  ResultsTable table_;
};

}  // namespace zarno::game::gui
