/*
 * Fits the picture of the design into a window and the window onto the screen, and converts points
 * between design and window. Fractions are rounded so that a design point sent to the window and
 * back stays the same while the picture is no smaller than the design.
 */
#include "platform/window_geometry.h"

#include <algorithm>
#include <cstdint>

namespace platform {

namespace {

// Rounds towards minus infinity on both sides of zero: -5 times 3 over 4 is -3.75 and gives -4.
int scale_down(std::int64_t value, int factor, int divisor) {
  const std::int64_t product = value * factor;
  return static_cast<int>(product >= 0 ? product / divisor : -((-product + divisor - 1) / divisor));
}

// Neither side falls below 1, as to_design divides by them.
Point largest_inside(Point room, Point design) {
  if (std::int64_t{room.x} * design.y >= std::int64_t{room.y} * design.x)
    return {std::max(1, scale_down(room.y, design.x, design.y)), std::max(1, room.y)};
  return {std::max(1, room.x), std::max(1, scale_down(room.x, design.y, design.x))};
}

}  // namespace

Box letterbox(Point window, Point design) {
  const Point size = largest_inside(window, design);
  return {(window.x - size.x) / 2, (window.y - size.y) / 2, size.x, size.y};
}

Point to_design(Point point, const Box& picture, Point design) {
  return {scale_down(point.x - picture.x, design.x, picture.width),
          scale_down(point.y - picture.y, design.y, picture.height)};
}

Point to_window(Point point, const Box& picture, Point design) {
  // The two negations round up: 1 in a picture 1280 wide for a design of 1024 is 1.25 and gives 2,
  // which leads back to 1.
  return {picture.x - scale_down(-point.x, picture.width, design.x),
          picture.y - scale_down(-point.y, picture.height, design.y)};
}

Point fitting_size(const Box& work_area, Point design) {
  constexpr Point usual_frame{16, 48};
  const Point room{work_area.width - usual_frame.x, work_area.height - usual_frame.y};
  return design.x <= room.x && design.y <= room.y ? design : largest_inside(room, design);
}

Point place_window(const Box& work_area, Point size, std::optional<Point> wanted) {
  if (!wanted)
    return {work_area.x + std::max(0, (work_area.width - size.x) / 2),
            work_area.y + std::max(0, static_cast<int>(0.382 * (work_area.height - size.y)))};
  constexpr int margin = 4;
  const auto inside = [](int value, int start, int room, int length) {
    // The near edge wins when the window is too long for the room.
    return std::max(start + margin, std::min(value, start + room - margin - length));
  };
  return {inside(wanted->x, work_area.x, work_area.width, size.x),
          inside(wanted->y, work_area.y, work_area.height, size.y)};
}

}  // namespace platform
