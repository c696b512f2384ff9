/*
 * Flips a picture without gaps between its rows in place, first the pixels within each row, then
 * the rows.
 */
#include "framework/blit/mirror.h"

#include <algorithm>
#include <cstddef>

namespace Plim::blit {

void Mirror(std::uint32_t* pixels, int width, int height, bool horizontally, bool vertically) {
  const auto row = [&](int y) { return pixels + static_cast<std::ptrdiff_t>(y) * width; };
  if (horizontally) {
    for (int y = 0; y < height; ++y) std::reverse(row(y), row(y + 1));
  }
  if (vertically) {
    // An odd middle row stays: of 5 rows, 0 swaps with 4 and 1 with 3.
    for (int y = 0; y < height / 2; ++y) std::swap_ranges(row(y), row(y + 1), row(height - 1 - y));
  }
}

}  // namespace Plim::blit
