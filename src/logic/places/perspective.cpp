/*
 * Works out the projective map that takes the unit square to four corners. The constructor reduces
 * the corners to an origin, two axes and two depth factors; operator() adds up the axes and
 * divides by the depth, and seen_at solves the same equation backwards.
 */
#include "logic/places/perspective.h"

#include <cmath>

namespace zarno::game::logic {
namespace {

constexpr double nearest = 1e-6;

math::Vector2<double> between(math::Point2<float> from, math::Point2<float> to) {
  return {static_cast<double>(to.x) - from.x, static_cast<double>(to.y) - from.y};
}

double cross(math::Vector2<double> a, math::Vector2<double> b) {
  return a.x * b.y - a.y * b.x;
}

}  // namespace

Perspective::Perspective(const std::array<math::Point2<float>, 4>& corners)
    : origin_{corners[0].x, corners[0].y},
      x_axis_(between(corners[0], corners[1])),
      y_axis_(between(corners[0], corners[3])) {
  const auto right = between(corners[2], corners[1]);
  const auto bottom = between(corners[2], corners[3]);
  // Zero for a parallelogram, which makes both depth factors zero.
  const auto fold = between(corners[1], corners[0]) + between(corners[3], corners[2]);
  const double area = cross(right, bottom);
  if (std::abs(area) < nearest) return;

  depth_x_ = cross(fold, bottom) / area;
  depth_y_ = cross(right, fold) / area;
  // The depth is linear and is 1 at (0, 0), so these three corners vouch for the whole square. On
  // failure the axes stay plain differences and corners[2] has no influence.
  if (!is_in_front({1, 0}) || !is_in_front({1, 1}) || !is_in_front({0, 1})) {
    depth_x_ = depth_y_ = 0;
    return;
  }
  // Makes up for the division by depth: (1, 0) gives corners[1] * (1 + depth_x_) / (1 + depth_x_).
  x_axis_ = x_axis_ + math::Vector2<double>{corners[1].x, corners[1].y} * depth_x_;
  y_axis_ = y_axis_ + math::Vector2<double>{corners[3].x, corners[3].y} * depth_y_;
}

math::Point2<float> Perspective::operator()(math::Point2<double> point) const {
  const auto scaled = origin_ + x_axis_ * point.x + y_axis_ * point.y;
  return {static_cast<float>(scaled.x / depth(point)), static_cast<float>(scaled.y / depth(point))};
}

math::Point2<double> Perspective::seen_at(math::Point2<double> point) const {
  const auto from_origin = point - origin_;
  // Multiplying the map by its depth leaves two linear equations in the wanted point, solved here
  // by Cramer's rule.
  const math::Vector2<double> x = x_axis_ - math::Vector2<double>{point.x, point.y} * depth_x_;
  const math::Vector2<double> y = y_axis_ - math::Vector2<double>{point.x, point.y} * depth_y_;
  const double area = cross(x, y);
  return {cross(from_origin, y) / area, cross(x, from_origin) / area};
}

bool Perspective::is_in_front(math::Point2<double> point) const {
  return depth(point) > nearest;
}

}  // namespace zarno::game::logic
