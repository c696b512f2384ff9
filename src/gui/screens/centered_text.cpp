/*
 * Makes a one-line spot from a skin node and returns it by value, ready to draw; later changes of
 * the text are up to the caller.
 */
#include "gui/screens/centered_text.h"

#include "vantel/skin/skin.h"

namespace zarno::game::gui {

vantel::StringSpot centered_text(const std::string& node, const std::u16string& text) {
  vantel::StringSpot spot;
  spot.set_font(vantel::skin().text_font(node + "/font"));
  spot.set_color(vantel::skin().color(node));
  spot.set_position(vantel::skin().position(node));
  spot.set_centered(true);
  spot.set_text(text);
  return spot;
}

}  // namespace zarno::game::gui
