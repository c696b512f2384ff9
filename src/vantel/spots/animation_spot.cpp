/*
 * Keeps a clock in whole milliseconds and derives the frame to draw from it. update() moves the
 * clock only while the spot plays and isn't paused.
 */
#include "vantel/spots/animation_spot.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "vantel/spots/paste_about_middle.h"

namespace zarno::vantel {
namespace {

int to_milliseconds(float seconds) {
  // The limit of a million seconds keeps the product at 1e9, which fits an int.
  return static_cast<int>(std::lround(std::clamp(seconds, -1e6f, 1e6f) * 1000));
}

}  // namespace

void AnimationSpot::set_animation(std::shared_ptr<const Plim::Image> image) {
  image_ = std::move(image);
  stop_at_start();
  set_dimensions(image_ ? Dimensions2<int>{image_->CellWidth(), image_->CellHeight()} : Dimensions2<int>{});
}

void AnimationSpot::set_duration(float seconds) {
  duration_ = std::max(to_milliseconds(seconds), 0);
}

void AnimationSpot::set_time(float seconds) {
  time_ = to_milliseconds(seconds);
}

void AnimationSpot::play_from_start() {
  time_ = 0;
  playing_ = image_ != nullptr;
}

void AnimationSpot::stop_at_start() {
  time_ = 0;
  playing_ = false;
}

void AnimationSpot::update(float dt) {
  if (!playing_ || paused_) return;
  const bool forwards = direction_ == Direction::forwards;
  time_ += forwards ? to_milliseconds(dt) : -to_milliseconds(dt);
  if (forwards ? time_ <= duration_ : time_ >= 0) return;
  playing_ = looped_;
  // Looped, it jumps to the end it started from: 0 forwards, the duration backwards. Otherwise it
  // rests at the end it reached. What ran over is dropped.
  time_ = forwards == looped_ ? 0 : duration_;
}

int AnimationSpot::frame_count() const {
  return image_ ? image_->Rows() * image_->Columns() : 0;
}

int AnimationSpot::current_frame() const {
  const int count = frame_count();
  if (count == 0 || time_ <= 0) return 0;
  if (time_ >= duration_) return count - 1;
  // 4 frames in 1000 ms show frame 1 from 250 on. The product needs 64 bits, and a duration of 0
  // has already returned above.
  return static_cast<int>(std::int64_t{time_} * count / duration_);
}

void AnimationSpot::draw_frame(const Plim::Graphics& graphics, int frame) const {
  if (!image_) return;
  paste_about_middle(graphics, *image_, image_->CellRect(frame), position_,
                     {.scale = scale_, .angle = angle_, .additive = additive_});
}

}  // namespace zarno::vantel
