#pragma once

#include <algorithm>
#include <memory>

#include "framework/graphics.h"
#include "gui/play_field/motion/smooth_movement.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {

// A ghost on its way. It drifts about in its area and rests now and then, or not at all. With another picture
// it goes on in the size that it had, and grows or shrinks to that of the new one.
class Ghost {
 public:
  struct Motion {
    float speed = 0;                            // pixels a second
    float shortest_rest = 0, longest_rest = 0;  // seconds
    int points = 2;                             // of each curve
  };
  // How its body waves: in bands of so many rows.
  struct Wave {
    int segment_height = 1;
    float speed = 0;       // radians a second
    float amplitude = 0;   // pixels
    float stretching = 0;  // radians a row
  };

  // Seconds until it has the size of a new picture.
  explicit Ghost(float growing_time) : growing_time_(std::max(growing_time, 0.001f)) {}

  // All frames take `animation_time` seconds. A picture that doesn't fit into the area is made smaller.
  void set_picture(std::shared_ptr<const Plim::Image> picture, float animation_time, const FlightArea& area);
  void set_motion(const Motion& motion);
  void set_speed(float speed);
  // Above 0 it doesn't rest any more and is as many times faster.
  void set_haste(float haste);
  void set_wave(const Wave& wave) { wave_ = wave; }
  // It fades.
  void leave() { leaving_ = true; }

  bool is_grown() const { return scale_ == 1; }
  // There is nothing left to see.
  bool gone() const { return !body_.image() || alpha_ <= 0; }
  const std::shared_ptr<const Plim::Image>& picture() const { return body_.image(); }
  // Its middle.
  math::Point2<float> position() const { return movement_.position(); }

  void update(float dt);
  void draw(const Plim::Graphics& graphics) const;

 private:
  void move(float dt);

  float growing_time_;
  SmoothMovement movement_;
  Motion motion_;
  float haste_ = 0;
  float rest_left_ = 0;  // seconds

  vantel::AnimationSpot body_;
  float scale_ = 1;
  float growth_ = 0;  // of the scale, a second
  float alpha_ = 255;
  bool leaving_ = false;
  Wave wave_;
  float wave_phase_ = 0;
};

}  // namespace zarno::game::gui
