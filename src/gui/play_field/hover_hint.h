#pragma once

#include <memory>
#include <string>

#include "logic/objs/material_obj.h"
#include "vantel/controls/tooltip.h"

namespace zarno::game::gui {

class GameDesktop;

// A word at the pointer about a lamp that can't burn yet: a part is missing, or a match. Or the interface's
// answer to a click that does nothing else.
class HoverHint {
 public:
  explicit HoverHint(GameDesktop& desktop) : desktop_(desktop) {}

  // What lies under the pointer decides; over the bare scene the last hint stays.
  void update();
  void hide() { tooltip_.reset(); }
  // The pointer is over the interface. The words stay until it leaves that.
  void say(const std::string& text_key);

 private:
  // Empty when there is nothing to say.
  std::string text_key(const logic::MaterialObj& obj) const;
  void show(const std::string& text_key);

  GameDesktop& desktop_;
  std::unique_ptr<vantel::TextTooltip> tooltip_;
  bool answers_ = false;  // the interface's
};

}  // namespace zarno::game::gui
