#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "gui/screens/modal_screen_with_text.h"
#include "vantel/controls/image_text_push_button.h"

namespace zarno::game::gui {

// A dialog that offers some ways to go on. It closes itself first and then does what was chosen.
class ChoiceScreen final : public ModalScreenWithText {
 public:
  struct Choice {
    std::string button;  // its node below the dialog's
    std::function<void()> action = {};
  };
  // The numbers of the choices that Esc and Enter make; without them these keys do nothing.
  struct Keys {
    int back = -1;
    int forward = -1;
  };

  ChoiceScreen(ScreenSystem& screens, const std::string& dialog_path, std::vector<Choice> choices, Keys keys);

 private:
  void on_back() override { choose(keys_.back); }
  void on_forward() override { choose(keys_.forward); }
  void choose(int number);

  std::vector<Choice> choices_;
  Keys keys_;
  std::deque<vantel::ImageTextPushButton> buttons_;
};

}  // namespace zarno::game::gui
