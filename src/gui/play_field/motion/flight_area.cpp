/*
 * Measures a parallelogram given by three corners and picks random points in it, leaving a margin
 * for a picture's size. Both methods work from the same two side vectors, a to b and b to c; the
 * fourth corner follows from them and isn't stored. Without corners both return zeros.
 */
#include "gui/play_field/motion/flight_area.h"

#include <cmath>

#include "lib/random.h"

namespace zarno::game::gui {
namespace {

using Vector = math::Vector2<float>;

// Along a side, where the picture takes `half` of itself on both ends.
float random_way(float length, float half) {
  const float way = random_between(half, length - half);
  // With length 100 and half 30 the way lies between 30 and 70. With length 50 those bounds would
  // cross, so it is the middle, 25.
  return length < 2 * half ? length / 2 : way;
}

math::Point2<float> point(int x, int y) {
  return {static_cast<float>(x), static_cast<float>(y)};
}

}  // namespace

FlightArea::FlightArea(const math::Rect2<int>& rect)
    : FlightArea(point(rect.left, rect.top), point(rect.right, rect.top), point(rect.right, rect.bottom)) {}

math::Dimensions2<float> FlightArea::dimensions() const {
  if (!corners_) return {};
  const Vector across = corners_->b - corners_->a, down = corners_->c - corners_->b;
  return {std::hypot(across.x, across.y), std::hypot(down.x, down.y)};
}

math::Point2<float> FlightArea::random_point(math::Dimensions2<float> picture) const {
  if (!corners_) return {};
  const Vector across = corners_->b - corners_->a, down = corners_->c - corners_->b;
  const auto [width, height] = dimensions();
  // A side of length 0 gets a zero direction instead of a division by 0.
  const Vector u = width > 0 ? across * (1 / width) : Vector{},
               v = height > 0 ? down * (1 / height) : Vector{};
  // How far the upright picture reaches to either side of its middle along a unit direction: 40 by
  // 20 along (0.6, 0.8) gives (24 + 16) / 2 = 20.
  const auto half = [&](Vector side) {
    return (std::abs(side.x) * picture.width + std::abs(side.y) * picture.height) / 2;
  };
  const float way_down = random_way(height, half(v));
  const float way_across = random_way(width, half(u));
  return corners_->a + v * way_down + u * way_across;
}

}  // namespace zarno::game::gui
