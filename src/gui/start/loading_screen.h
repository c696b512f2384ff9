#pragma once

#include "gui/screens/basic_screen.h"
#include "gui/start/lorvane_loading.h"
#include "vantel/controls/image_push_button.h"

namespace zarno::game::gui {

// Loads the pictures, fonts and sounds of the game, a few in every step, and shows how far it is.
class LoadingScreen final : public BasicScreen {
 public:
  LoadingScreen(ScreenSystem& screens, std::function<void()> on_finished);

 private:
  void on_activated() override;
  void on_deactivated() override;
  void on_calculate(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override { indicator_.draw(graphics); }

  void load_some();

  LorvaneLoading indicator_;
  vantel::ImagePushButton continue_button_;
  int resources_total_;
  bool loaded_ = false;

  // For the log: how the loading went, in milliseconds.
  std::uint32_t time_total_ = 0;
  std::uint32_t tick_max_ = 0;
  int ticks_num_ = 0;
};

}  // namespace zarno::game::gui
