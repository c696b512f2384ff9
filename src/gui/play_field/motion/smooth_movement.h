#pragma once

#include <vector>

#include "gui/play_field/motion/flight_area.h"

namespace zarno::game::gui {

// Flies about in an area at an even speed, on smooth curves through random points, or on a last one to where
// it is sent. A new curve goes on in the direction of the old one.
class SmoothMovement {
 public:
  // Of the picture that flies, so that all of it stays in the area.
  void set_area(const FlightArea& area, math::Dimensions2<float> picture);
  // Of each curve, its start among them; at least 2.
  void set_points(int count);
  void set_position(math::Point2<float> position);
  math::Point2<float> position() const { return position_; }

  // In pixels. Where a curve would end the next one begins.
  void fly(float way);
  bool ends_within(float way) const { return !path_.empty() && way_ + way >= path_.back().way; }
  // From where it is now.
  void start_curve();

  void fly_to(math::Point2<float> target);
  bool has_target() const { return has_target_; }
  bool arrived() const { return arrived_; }

 private:
  // A point of the curve, and how far it is from the start.
  struct Step {
    math::Point2<float> point;
    float way;
  };

  void draw_curve(const std::vector<math::Point2<float>>& points);

  FlightArea area_;
  math::Dimensions2<float> picture_;
  int points_ = 2;
  math::Point2<float> position_;
  math::Vector2<float> heading_;  // of length 1, or 0 at rest
  std::vector<Step> path_;
  float way_ = 0;  // flown on the path
  bool has_target_ = false;
  bool arrived_ = false;
};

}  // namespace zarno::game::gui
