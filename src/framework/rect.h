/*
 * Whole-number rectangles that own their left and top edges but not the right and bottom ones,
 * with margins and overlaps.
 */
#pragma once

#include <algorithm>

namespace Plim {

struct Rect {
  int x = 0;
  int y = 0;
  int width = 0;
  int height = 0;

  constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
  constexpr bool Contains(int px, int py) const {
    return px >= x && py >= y && px < x + width && py < y + height;
  }
  friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

// Margins on the four sides.
struct Insets {
  int left = 0;
  int top = 0;
  int right = 0;
  int bottom = 0;

  // Margins wider than the area give a negative width or height, which IsEmpty takes as empty.
  constexpr Rect Inside(const Rect& area) const {
    return {area.x + left, area.y + top, area.width - left - right, area.height - top - bottom};
  }
};

// All zero when the two don't overlap.
constexpr Rect IntersectRect(const Rect& a, const Rect& b) {
  const int left = std::max(a.x, b.x);
  const int top = std::max(a.y, b.y);
  const int right = std::min(a.x + a.width, b.x + b.width);
  const int bottom = std::min(a.y + a.height, b.y + b.height);
  // Touching isn't overlapping: columns 0 to 9 and 10 to 14 give left = right = 10.
  if (right <= left || bottom <= top) return {};
  return {left, top, right - left, bottom - top};
}

}  // namespace Plim
