/*
 * Works out the geometry of a stroke, which is a thick line with round ends. stroke_band() gives
 * for each row a range of pixels that may hold paint, and distance_to_line() the distance from
 * which paint_stroke() gets the alpha. The band may be too wide but not too narrow, because pixels
 * outside it are not looked at.
 */
#include "gui/effects/brush_stroke.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace zarno::game::gui {
namespace {

using math::Point2;

math::Vector2<float> difference(Point2<int> a, Point2<int> b) {
  return {static_cast<float>(a.x) - static_cast<float>(b.x),
          static_cast<float>(a.y) - static_cast<float>(b.y)};
}

}  // namespace

std::vector<StrokeRow> stroke_band(Point2<int> from, Point2<int> to, float radius,
                                   math::Dimensions2<int> picture) {
  const auto reach = static_cast<int>(radius) + 1;
  // For a stroke wholly above or below the picture, first ends up greater than last and no rows
  // come out.
  const int first = std::max(std::min(from.y, to.y) - reach, 0);
  const int last = std::min(std::max(from.y, to.y) + reach, picture.height - 1);
  const auto far_left = static_cast<float>(std::max(std::min(from.x, to.x) - reach, 0));
  const auto far_right = static_cast<float>(std::min(std::max(from.x, to.x) + reach, picture.width - 1));

  const math::Vector2<float> line = difference(to, from);
  // A level line has no slant to divide by; its infinite half_row leaves the ends of the row to
  // far_left and far_right. With slant 1 and radius 10, half_row is about 15.1.
  const float slant = line.y == 0 ? 0 : line.x / line.y;
  // What a row cuts out of a line that is as broad as the brush.
  const float half_row =
      line.y == 0 ? std::numeric_limits<float>::infinity() : radius * std::hypot(1.0f, slant) + 1;
  std::vector<StrokeRow> rows;
  for (int y = first; y <= last; ++y) {
    const float middle =
        static_cast<float>(from.x) + (static_cast<float>(y) - static_cast<float>(from.y)) * slant;
    const float left = std::max(middle - half_row, far_left);
    const float right = std::min(middle + half_row, far_right);
    if (left <= right) rows.push_back({y, static_cast<int>(left), static_cast<int>(right)});
  }
  return rows;
}

float distance_to_line(Point2<int> point, Point2<int> from, Point2<int> to) {
  const math::Vector2<float> line = difference(to, from);
  const math::Vector2<float> offset = difference(point, from);
  const float along = line.x * offset.x + line.y * offset.y;
  const float square = line.x * line.x + line.y * line.y;
  // The dot product is compared with the squared length, which needs no root. When both ends are
  // the same pixel, along is 0 and this return avoids a division by zero.
  if (along <= 0) return std::hypot(offset.x, offset.y);
  if (along >= square) {
    const math::Vector2<float> beyond = difference(point, to);
    return std::hypot(beyond.x, beyond.y);
  }
  // The cross product over the length: from (0, 0) to (10, 0), the point (4, 3) gives 30 / 10 = 3.
  return std::abs(line.y * offset.x - line.x * offset.y) / std::sqrt(square);
}

}  // namespace zarno::game::gui
