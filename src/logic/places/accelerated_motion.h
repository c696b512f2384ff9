#pragma once

namespace zarno::game::logic {

// A value on its way to a target: it gathers speed, brakes in time and stops exactly there.
class AcceleratedMotion {
 public:
  // A deceleration of 0 means that it arrives at full speed. Who starts at the target has finished.
  void start(float position, float target, float acceleration, float max_speed, float deceleration);
  void update(float dt);

  float position() const { return position_; }
  bool finished() const { return finished_; }

 private:
  bool must_brake(float dt) const;

  float position_ = 0;
  float target_ = 0;
  float speed_ = 0;
  float acceleration_ = 0;
  float deceleration_ = 0;
  float max_speed_ = 0;
  bool finished_ = false;
};

}  // namespace zarno::game::logic
