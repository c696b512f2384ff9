#pragma once

namespace zarno::game::gui {

// Leads a number to its target: quicker and quicker up to a limit, then braking in time. Whoever moves keeps
// the number; it has arrived when it equals the target.
class ApproachMotion {
 public:
  struct Pace {
    float initial_speed = 0;
    float speed_max = 0;
    float acceleration = 0;
    float braking_path = 0;  // on which the highest speed comes to rest
  };

  // Stands still.
  ApproachMotion() = default;
  // The direction is 1, or -1 towards smaller numbers.
  ApproachMotion(const Pace& pace, float direction);

  // Where the number is `dt` seconds later.
  float step(float dt, float position, float target);

 private:
  bool has_to_brake(float dt, float distance) const;

  float speed_ = 0;
  float speed_max_ = 0;
  float acceleration_ = 0;
  float braking_ = 0;
};

}  // namespace zarno::game::gui
