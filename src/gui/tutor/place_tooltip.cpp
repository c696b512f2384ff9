/*
 * Places a tooltip so that its pointer meets the target, turning it over where there is no room to
 * the left or above. It is flipped only if its present state differs, so repeated calls don't turn
 * it back and forth.
 */
#include "gui/tutor/place_tooltip.h"

#include <algorithm>

#include "logic/config.h"

namespace zarno::game::gui {

void place_pointer_tooltip(vantel::Tooltip& tooltip, math::Point2<int> target, int offset) {
  const auto [width, height] = tooltip.dimensions();
  // With width 300 and offset 20, a target at 270 turns the tooltip and its left edge goes to 250.
  // At 500 it stays unturned, from 220 to 520.
  const bool to_the_right = target.x + offset < width;
  const bool below = target.y < height;
  if (to_the_right != tooltip.flipped_horizontally()) tooltip.flip_horizontally();
  if (below != tooltip.flipped_vertically()) tooltip.flip_vertically();
  const int x = to_the_right ? target.x - offset : target.x + offset - width;
  const int y = below ? target.y : target.y - height;
  tooltip.set_position({std::min(x, logic::config::screen_lx.value() - width),
                        std::min(y, logic::config::screen_ly.value() - height)});
}

void place_hint(vantel::Tooltip& tooltip, math::Point2<int> pointer) {
  // With the width as offset, the left edge falls exactly on the pointer.
  place_pointer_tooltip(tooltip, pointer, tooltip.dimensions().width);
}

}  // namespace zarno::game::gui
