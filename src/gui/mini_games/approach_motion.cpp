/*
 * Computes the motion step by step with signed speed, acceleration and braking, so that the same
 * formulas serve both directions.
 */
#include "gui/mini_games/approach_motion.h"

#include <cmath>

#include "lib/math/sign.h"

namespace zarno::game::gui {

using math::sign;

// Braking follows from v * v / (2 * path): a highest speed of 10 and a path of 5 give 10.
ApproachMotion::ApproachMotion(const Pace& pace, float direction)
    : speed_(direction * pace.initial_speed),
      speed_max_(pace.speed_max),
      acceleration_(direction * pace.acceleration),
      braking_(pace.speed_max * pace.speed_max * static_cast<float>(sign(acceleration_)) /
               (2 * pace.braking_path)) {}

bool ApproachMotion::has_to_brake(float dt, float distance) const {
  const float seconds = speed_ / braking_;
  // Negated so that the NaN of 0 / 0 also means no braking.
  if (!(seconds >= 0)) return false;
  const float steps = seconds / dt;
  // Adds up steps in which the speed falls before the move, as it does in step.
  const float path = steps * speed_ * dt - (steps + 1) * steps * braking_ * dt * dt * 0.5f;
  return distance <= std::abs(path);
}

float ApproachMotion::step(float dt, float position, float target) {
  if (has_to_brake(dt, std::abs(position - target))) {
    const float speed = speed_ - braking_ * dt;
    speed_ = sign(speed) == sign(speed_) ? speed : 0;
  } else {
    speed_ += acceleration_ * dt;
    if (std::abs(speed_) > speed_max_) speed_ = std::copysign(speed_max_, speed_);
  }
  const float next = position + dt * speed_;
  // A step that would reach or pass the target ends exactly on it.
  const bool on_its_way = speed_ != 0 && sign(position - target) == sign(next - target);
  return on_its_way ? next : target;
}

}  // namespace zarno::game::gui
