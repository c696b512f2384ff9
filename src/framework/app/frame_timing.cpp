#include "framework/app/frame_timing.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Plim {

namespace {

constexpr double update_length = 10;
// A longer stall is forgotten, so that the game doesn't rush to make up for it.
constexpr double longest_arrears = 200;
// The part of a frame's time after which the next one counts as on time.
constexpr double early_frame = 0.75;
// In a frame, between the display and the clock.
constexpr double beat_difference = 0.2;

}  // namespace

double FrameTiming::UpdateLength() const {
  return update_length / multiplier_;
}

void FrameTiming::PaceByDisplay(int refresh_rate) {
  frame_length_ = refresh_rate > 0 ? 1000.0 / refresh_rate : 0;
  due_updates_ = 0;
}

// True when the time has come for another update or, with the display, for the updates of another frame.
bool FrameTiming::BeginUpdates() {
  if (frame_length_ == 0) {
    if (accumulated_ < UpdateLength()) return false;
    accumulated_ -= UpdateLength();
    due_updates_ = 1;
    updates_to_draw_ += 1;
  } else {
    if (accumulated_ < frame_length_ * early_frame) return false;
    accumulated_ -= frame_length_;
    // The display's beat counts, not the clock's, if it has held the last frame and they are nearly the same.
    if (!std::exchange(waited_, false))
      accumulated_ -= std::clamp(accumulated_, -beat_difference, beat_difference);
    due_updates_ += frame_length_ / UpdateLength();
    updates_to_draw_ += frame_length_ / UpdateLength();
  }
  pending_draw_ = true;
  return true;
}

FrameTiming::Action FrameTiming::Next(std::uint32_t now) {
  const std::uint32_t elapsed = now - last_;
  last_ = now;
  if (multiplier_ <= 0) {
    accumulated_ = due_updates_ = 0;
    return Action::wait;
  }
  accumulated_ = std::min(accumulated_ + elapsed, longest_arrears);
  // However late the updates are, the player sees something in between.
  const double most_in_a_row = std::max(std::ceil(10 * multiplier_) - 1, 1.0);
  if (updates_since_draw_ < most_in_a_row && (due_updates_ >= 1 || BeginUpdates()) && due_updates_ >= 1) {
    --due_updates_;
    ++updates_since_draw_;
    pending_draw_ = true;
    return Action::update;
  }
  if (!std::exchange(pending_draw_, false)) {
    waited_ = true;
    return Action::wait;
  }
  updates_in_frame_ = std::exchange(updates_to_draw_, 0);
  updates_since_draw_ = 0;
  return Action::draw;
}

std::uint32_t FrameTiming::TimeToWait() const {
  if (multiplier_ <= 0) return static_cast<std::uint32_t>(update_length);
  const double length = frame_length_ == 0 ? UpdateLength() : frame_length_;
  return static_cast<std::uint32_t>(std::max(std::ceil(length - accumulated_), 1.0));
}

void FrameTiming::Restart(std::uint32_t now) {
  last_ = now;
  accumulated_ = due_updates_ = 0;
}

}  // namespace Plim
