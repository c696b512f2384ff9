#pragma once

#include <vector>

#include "framework/image.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {

// The way around something in a picture, from one pixel to the next, clockwise. Effects are spread along it.
class Outline {
 public:
  // At least one.
  explicit Outline(std::vector<math::Point2<int>> points) : points_(std::move(points)) {}

  const std::vector<math::Point2<int>>& points() const { return points_; }
  // From the first point to the last; the step that closes it isn't counted.
  float length() const;
  // The last point for any distance beyond the length.
  math::Point2<float> point_at(float distance) const;

 private:
  std::vector<math::Point2<int>> points_;
};

// One for each thing that the picture shows, in the order of their highest pixels; holes have none. Pixels
// are seen from this alpha on.
std::vector<Outline> trace_outlines(const Plim::Image& image, float visible_alpha);

}  // namespace zarno::game::logic
