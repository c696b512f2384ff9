#pragma once

#include <memory>
#include <string>

#include "vantel/controls/basic_button.h"

namespace zarno::game::gui {

// Two pictures that hug the button under the pointer.
class ButtonBrackets {
 public:
  // "data/Gui/Buttons/<name>-left" and "-right"; without both nothing is drawn.
  explicit ButtonBrackets(const std::string& name);

  // Only while the pointer is over the button.
  void draw(const Plim::Graphics& graphics, const vantel::BasicButton& button) const;

 private:
  std::shared_ptr<const Plim::Image> left_;
  std::shared_ptr<const Plim::Image> right_;
};

}  // namespace zarno::game::gui
