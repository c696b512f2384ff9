/*
 * Moves a value towards its target in time steps, speeding up to a limit and slowing down near the
 * end. Each update decides anew whether to brake, changes the speed, and only then moves the
 * position by the new speed.
 */
#include "logic/places/accelerated_motion.h"

#include <cmath>

namespace zarno::game::logic {
namespace {

float sign(float value) {
  return static_cast<float>((value > 0) - (value < 0));
}

}  // namespace

void AcceleratedMotion::start(float position, float target, float acceleration, float max_speed,
                              float deceleration) {
  const float direction = sign(target - position);
  position_ = position;
  target_ = target;
  speed_ = 0;
  // Acceleration and deceleration carry the direction's sign, and so does the speed they build up;
  // max_speed_ stays a plain amount.
  acceleration_ = acceleration * direction;
  deceleration_ = deceleration * direction;
  max_speed_ = max_speed;
  finished_ = direction == 0;
}

void AcceleratedMotion::update(float dt) {
  // A step of 0 must not reach must_brake, which divides by it.
  if (finished_ || dt == 0) return;
  if (must_brake(dt)) {
    const float slower = speed_ - dt * deceleration_;
    // Braking ends at 0 and doesn't turn the motion round.
    speed_ = sign(slower) == sign(speed_) ? slower : 0;
  } else {
    speed_ += dt * acceleration_;
    if (std::abs(speed_) > max_speed_) speed_ = std::copysign(max_speed_, speed_);
  }
  const float next = position_ + dt * speed_;
  // Reaching the target or passing it changes the sign of the difference; the position is then set
  // to the target itself.
  finished_ = sign(position_ - target_) != sign(next - target_);
  position_ = finished_ ? target_ : next;
}

// Counts the steps that braking takes, since the speed changes with each.
bool AcceleratedMotion::must_brake(float dt) const {
  if (deceleration_ == 0 || speed_ / deceleration_ <= 0) return false;
  const float steps = speed_ / deceleration_ / dt;
  // Speed 10, deceleration 10 and dt 0.1 make 10 steps: 10 - 5.5 = 4.5, the sum of 0.9, 0.8 and so
  // on down to 0.
  const float distance = std::abs(dt * speed_ * steps - 0.5f * deceleration_ * steps * (steps + 1) * dt * dt);
  return std::abs(position_ - target_) <= distance;
}

}  // namespace zarno::game::logic
