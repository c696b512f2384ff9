#pragma once

#include <optional>

#include "lib/math/geometry.h"
#include "logic/places/cubic_interpolator.h"
#include "logic/places/movement_data.h"

namespace zarno::game::logic {

// Plays a movement: three curves on one clock. It starts and ends at rest; what the movement has no curve for
// keeps its value.
class InterpolatorsManager {
 public:
  InterpolatorsManager();

  void set_movement(const MovementData& movement);
  void rewind(float time = 0);
  void update(float dt);
  // True before the first movement, too.
  bool finished() const { return !range_ || time_ > range_->end; }

  float time() const { return time_; }
  const MovementData& movement() const { return movement_; }
  const math::Vector2<float>& position() const { return position_; }
  float angle() const { return angle_; }
  float alpha() const { return alpha_; }

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  void make_curves();
  void evaluate();

  MovementData movement_;
  std::optional<TimeRange> range_;
  g::CubicInterpolator<math::Vector2<float>> position_curve_;
  g::CubicInterpolator<float> angle_curve_;
  g::CubicInterpolator<float> alpha_curve_;
  float time_ = 0;
  math::Vector2<float> position_;
  float angle_ = 0;
  float alpha_ = 0;
};

}  // namespace zarno::game::logic
