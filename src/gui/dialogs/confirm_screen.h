#pragma once

#include <functional>

#include "gui/screens/modal_screen_with_text.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// A question to answer with OK or cancel. It goes away first and then tells the answer.
class ConfirmScreen : public ModalScreenWithText {
 public:
  ConfirmScreen(ScreenSystem& screens, const std::string& dialog_path);

  void set_notify(std::function<void()> callback) { notify_ = std::move(callback); }
  // Whether it can be answered with OK.
  void set_ok_enabled(bool enabled) { ok_button_.set_enabled(enabled); }
  void set_on_cancel(std::function<void()> callback) { on_cancel_ = std::move(callback); }

 private:
  void on_forward() override {
    if (ok_button_.enabled()) answer(notify_);
  }
  void on_back() override { answer(on_cancel_); }
  void answer(const std::function<void()>& callback);

  std::function<void()> notify_;
  std::function<void()> on_cancel_;
  vantel::ImageTextPushButton ok_button_;
  vantel::ImageTextPushButton cancel_button_;
};

}  // namespace zarno::game::gui
