/*
 * Mirrors a picture in place, reversing each row or swapping whole rows, and then marks its pixels
 * as changed.
 */
#include "vantel/spots/mirror_image.h"

#include <algorithm>

namespace zarno::vantel {

void mirror_image(Plim::MemoryImage& image, bool horizontally, bool vertically) {
  const int width = image.PixelWidth();
  const int height = image.PixelHeight();
  std::uint32_t* const pixels = image.PixelBits();
  const auto row = [&](int y) { return pixels + static_cast<std::ptrdiff_t>(y) * width; };
  if (horizontally) {
    for (int y = 0; y < height; ++y) std::reverse(row(y), row(y + 1));
  }
  if (vertically) {
    // Half the rows are enough: of 5, 0 swaps with 4, 1 with 3, and 2 stays.
    for (int y = 0; y < height / 2; ++y) std::swap_ranges(row(y), row(y + 1), row(height - 1 - y));
  }
  image.MarkPixelsDirty();
}

}  // namespace zarno::vantel
