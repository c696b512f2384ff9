#pragma once

#include <memory>

#include "framework/image.h"
#include "vantel/spots/basic_spot.h"

namespace zarno::vantel {

// Plays the cells of a picture one after the other. It shows the frame of its time whether it plays or not,
// so its time can also be set by hand.
class AnimationSpot : public BasicSpot {
 public:
  enum class Direction { forwards, backwards };

  // The spot takes the size of a cell and starts anew, standing still.
  void set_animation(std::shared_ptr<const Plim::Image> image);
  const std::shared_ptr<const Plim::Image>& image() const { return image_; }
  // Of all frames together, in seconds.
  void set_duration(float seconds);
  void set_time(float seconds);
  void set_looped(bool looped) { looped_ = looped; }
  void set_direction(Direction direction) { direction_ = direction; }

  void play_from_start();
  void stop_at_start();
  // One that isn't looped stops by itself at its end and keeps showing the last frame.
  bool playing() const { return playing_; }
  // Its time stands still meanwhile.
  void set_paused(bool paused) { paused_ = paused; }
  // Nothing of it is seen unless it plays.
  void set_hidden_when_stopped(bool hidden) { hidden_when_stopped_ = hidden; }
  void update(float dt);

  int frame_count() const;
  int current_frame() const;
  // Where the spot is, whatever the time; in the colour of `graphics` when it tints pictures.
  void draw_frame(const Plim::Graphics& graphics, int frame) const;

  // Both about the middle of the frame; the position stays that of its natural size.
  void set_scale(float scale) { scale_ = scale; }
  float scale() const { return scale_; }
  // Radians, counter-clockwise.
  void set_angle(float angle) { angle_ = angle; }
  void set_additive(bool additive) { additive_ = additive; }

 protected:
  void paint(const Plim::Graphics& graphics) const override {
    if (playing_ || !hidden_when_stopped_) draw_frame(graphics, current_frame());
  }

 private:
  std::shared_ptr<const Plim::Image> image_;
  int duration_ = 0;  // milliseconds, as the time
  int time_ = 0;
  Direction direction_ = Direction::forwards;
  bool looped_ = false;
  bool playing_ = false;
  bool paused_ = false;
  bool hidden_when_stopped_ = false;
  float scale_ = 1;
  float angle_ = 0;
  bool additive_ = false;
};

}  // namespace zarno::vantel
