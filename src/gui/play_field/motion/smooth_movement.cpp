/*
 * Moves a point at an even speed along a curve that is cut into short straight steps. draw_curve()
 * fills the path with points and their distances from the start; fly() adds to the distance flown,
 * finds the step it falls into and interpolates there. Setting the area or the position empties
 * the path, so the next fly() draws a new curve from the current position.
 */
#include "gui/play_field/motion/smooth_movement.h"

#include <algorithm>
#include <cmath>

#include "lib/profiler.h"
#include "logic/places/cubic_interpolator.h"

namespace zarno::game::gui {
namespace {

using math::Point2;
using math::Vector2;

constexpr float step_length = 4;  // pixels; between them it flies straight

float length(Vector2<float> way) {
  return std::hypot(way.x, way.y);
}

Vector2<float> direction(Vector2<float> way) {
  return way == Vector2<float>{} ? way : way * (1 / length(way));
}

}  // namespace

void SmoothMovement::set_area(const FlightArea& area, math::Dimensions2<float> picture) {
  area_ = area;
  picture_ = picture;
  path_.clear();
}

void SmoothMovement::set_points(int count) {
  points_ = std::max(count, 2);
}

void SmoothMovement::set_position(Point2<float> position) {
  position_ = position;
  path_.clear();
}

void SmoothMovement::fly(float way) {
  const ProfileTimeMeasure section("SmoothMovement::fly()");
  // Without a target the next curve begins as soon as this way would reach the end, and the rest
  // of the old one is dropped. With a target the path is kept, so that it is flown to its very
  // end.
  if (path_.empty() || (!has_target_ && ends_within(way))) start_curve();
  way_ += way;
  // The first step that lies farther than the way flown. The path starts at 0, so for a way that
  // isn't negative there is always a step before it. With steps at 0, 4 and 8 and 5 flown, it goes
  // from 4 towards 8 and stands a quarter of the way between them.
  const auto next = std::ranges::upper_bound(path_, way_, {}, &Step::way);
  if (next == path_.end()) {
    position_ = path_.back().point;
    arrived_ = has_target_;
    return;
  }
  const Step& from = *(next - 1);
  const float distance = next->way - from.way;
  heading_ = (next->point - from.point) * (1 / distance);
  position_ = from.point + heading_ * (way_ - from.way);
}

void SmoothMovement::start_curve() {
  std::vector<Point2<float>> points{position_};
  for (int i = 1; i < points_; ++i) points.push_back(area_.random_point(picture_));
  draw_curve(points);
}

void SmoothMovement::fly_to(Point2<float> target) {
  has_target_ = true;
  arrived_ = false;
  draw_curve({position_, target});
}

void SmoothMovement::draw_curve(const std::vector<Point2<float>>& points) {
  way_ = 0;
  path_ = {{position_, 0}};
  const auto add = [&](Point2<float> point) {
    const float distance = length(point - path_.back().point);
    // Points that coincide are left out, so the distances strictly grow and fly() has no step of
    // length 0 to divide by.
    if (distance > 0) path_.push_back({point, path_.back().way + distance});
  };
  Vector2<float> heading = heading_;
  for (std::size_t i = 1; i < points.size(); ++i) {
    const Vector2<float> way = points[i] - points[i - 1];
    // It goes through a point between the directions from which it comes and to which it leaves.
    const Vector2<float> next_heading =
        i + 1 == points.size() ? direction(way)
                               : direction(direction(way) + direction(points[i + 1] - points[i]));
    g::CubicInterpolator<Vector2<float>> curve;
    curve.add_key({}, 0);
    curve.add_key(way, 1);
    // The curve's parameter runs from 0 to 1 over the whole way, so the unit directions are
    // stretched by its length to serve as tangents.
    curve.set_end_tangents(heading * length(way), next_heading * length(way));
    // A way of 10 pixels gives 2 + 1 = 3 steps. The added one leaves a step even for a way shorter
    // than step_length.
    const int steps = static_cast<int>(length(way) / step_length) + 1;
    for (int step = 1; step <= steps; ++step)
      add(points[i - 1] + curve.value(static_cast<float>(step) / static_cast<float>(steps)));
    heading = next_heading;
  }
}

}  // namespace zarno::game::gui
