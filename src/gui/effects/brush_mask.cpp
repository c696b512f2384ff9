/*
 * Makes a white picture of the brush, whose alpha follows the distance from the middle pixel.
 */
#include "gui/effects/brush_mask.h"

#include <cmath>

namespace zarno::game::gui {

Plim::MemoryImage make_brush_mask(const BrushParams& brush) {
  // A size of 20 reaches 11 pixels each way, which gives a side of 23.
  const int reach = static_cast<int>(brush.size * 0.5f) + 1;
  const int side = 2 * reach + 1;
  Plim::MemoryImage mask(side, side);
  std::uint32_t* pixel = mask.PixelBits();
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x) {
      const auto alpha = static_cast<std::uint32_t>(brush.alpha_at(std::hypot(x, y)));
      *pixel++ = alpha << 24 | 0xFFFFFF;
    }
  }
  mask.MarkPixelsDirty();
  return mask;
}

}  // namespace zarno::game::gui
