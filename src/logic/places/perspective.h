#pragma once

#include <array>

#include "lib/math/geometry.h"

namespace zarno::game::logic {

// Lays the unit square onto four corners, clockwise from (0, 0), as if it was seen in perspective. Points
// outside the square lie on the same plane. Corners that no such view has give a plain parallelogram.
class Perspective {
 public:
  explicit Perspective(const std::array<math::Point2<float>, 4>& corners);

  math::Point2<float> operator()(math::Point2<double> point) const;
  // The other way: which point of the square's plane is seen there.
  math::Point2<double> seen_at(math::Point2<double> point) const;
  // Whether the point lies in front of the eye; the others can't be seen.
  bool is_in_front(math::Point2<double> point) const;

 private:
  double depth(math::Point2<double> point) const { return depth_x_ * point.x + depth_y_ * point.y + 1; }

  math::Point2<double> origin_;
  math::Vector2<double> x_axis_;
  math::Vector2<double> y_axis_;
  double depth_x_ = 0;
  double depth_y_ = 0;
};

}  // namespace zarno::game::logic
