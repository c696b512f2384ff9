#pragma once

#include <optional>

#include "lib/math/geometry.h"

namespace zarno::game::gui {

// A parallelogram on the screen in which something flies about.
class FlightArea {
 public:
  FlightArea() = default;  // empty
  // Three corners in their order.
  FlightArea(math::Point2<float> a, math::Point2<float> b, math::Point2<float> c) : corners_({a, b, c}) {}
  explicit FlightArea(const math::Rect2<int>& rect);

  // How long its sides are.
  math::Dimensions2<float> dimensions() const;
  // So that a picture of this size around the point stays inside; the middle where that is too narrow. An
  // empty area gives {0, 0}.
  math::Point2<float> random_point(math::Dimensions2<float> picture) const;

 private:
  struct Corners {
    math::Point2<float> a, b, c;
  };
  std::optional<Corners> corners_;
};

}  // namespace zarno::game::gui
