#pragma once

#include "gui/options/options_holder.h"
#include "gui/screens/basic_screen.h"
#include "vantel/controls/image_check_button.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/controls/slidebar.h"

namespace zarno::game::gui {

// The player sets the volumes, the window and the pointers here. Every change takes effect at once.
class OptionsScreen final : public BasicScreen {
 public:
  explicit OptionsScreen(ScreenSystem& screens);

 private:
  void on_enabled() override;
  void on_calculate(float dt) override;
  void on_forward() override { close(); }
  void on_back() override { close(); }
  void on_removed() override;
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  template <class Value>
  void change(Value OptionsHolder::*option, Value value);
  // Shows what is in force.
  void refresh();

  vantel::ImageTextPushButton ok_button_;
  vantel::ImageTextPushButton credits_button_;
  vantel::Slidebar music_slider_;
  vantel::Slidebar sound_slider_;
  vantel::ImageCheckButton full_screen_box_;
  vantel::ImageCheckButton acceleration_box_;
  vantel::ImageCheckButton custom_cursors_box_;
};

}  // namespace zarno::game::gui
