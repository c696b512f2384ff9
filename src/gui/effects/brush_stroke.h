#pragma once

#include <vector>

#include "gui/effects/brush_params.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

// Pixels of one row of a picture, the last one with them.
struct StrokeRow {
  int y, left, right;
};

// Where in a picture a stroke may leave something: a band along its way, not much wider than the brush.
std::vector<StrokeRow> stroke_band(math::Point2<int> from, math::Point2<int> to, float radius,
                                   math::Dimensions2<int> picture);

float distance_to_line(math::Point2<int> point, math::Point2<int> from, math::Point2<int> to);

// Draws a brush from one pixel of a picture to another. Calls `paint` once for every pixel that it touches,
// with the pixel's place in the rows of the picture and the brush's alpha there, 1 to 255.
template <class Paint>
void paint_stroke(const BrushParams& brush, math::Point2<int> from, math::Point2<int> to,
                  math::Dimensions2<int> picture, const Paint& paint) {
  const float radius = brush.size * 0.5f;
  for (const auto& [y, left, right] : stroke_band(from, to, radius, picture)) {
    for (int x = left; x <= right; ++x) {
      const int alpha = static_cast<int>(brush.alpha_at(distance_to_line({x, y}, from, to)));
      if (alpha > 0) paint(static_cast<std::size_t>(y) * picture.width + x, alpha);
    }
  }
}

}  // namespace zarno::game::gui
