#include "gui/tutor/place_tooltip.h"

#include "logic/config.h"

namespace zarno::game::gui {

void place_pointer_tooltip(vantel::Tooltip& tooltip, math::Point2<int> target, int offset) {
  const auto [width, height] = tooltip.dimensions();
  const auto place = [&] {
    const bool left = tooltip.flipped_horizontally(), below = tooltip.flipped_vertically();
    tooltip.set_position(
        {left ? target.x - offset : target.x + offset - width, below ? target.y : target.y - height});
  };
  if (tooltip.flipped_horizontally() || tooltip.flipped_vertically()) return place();
  place();
  auto [x, y] = tooltip.position();
  const int right_end = logic::config::screen_lx.value() - width;
  const int lower_end = logic::config::screen_ly.value() - height;
  if (x > right_end || y > lower_end)
    return tooltip.set_position({std::min(x, right_end), std::min(y, lower_end)});
  if (x < 0) tooltip.flip_horizontally();
  if (y < 0) tooltip.flip_vertically();
  place();
}

void place_hint(vantel::Tooltip& tooltip, math::Point2<int> pointer) {
  place_pointer_tooltip(tooltip, pointer, tooltip.dimensions().width);
}

}  // namespace zarno::game::gui
