#include "framework/app/frame_timing.h"

#include <algorithm>
#include <cmath>

namespace Plim {

namespace {

constexpr double update_length = 10;
// A longer stall is forgotten, so that the game doesn't rush to make up for it.
constexpr double longest_arrears = 200;

}  // namespace

double FrameTiming::UpdateLength() const {
  return update_length / multiplier_;
}

FrameTiming::Action FrameTiming::Next(std::uint32_t now) {
  const std::uint32_t elapsed = now - last_;
  last_ = now;
  if (multiplier_ <= 0) {
    accumulated_ = 0;
    return Action::wait;
  }
  accumulated_ = std::min(accumulated_ + elapsed, longest_arrears);
  // However late the updates are, the player sees something in between.
  const double most_in_a_row = std::max(std::ceil(10 * multiplier_) - 1, 1.0);
  if (accumulated_ >= UpdateLength() && updates_since_draw_ < most_in_a_row) {
    accumulated_ -= UpdateLength();
    ++updates_since_draw_;
    return Action::update;
  }
  if (updates_since_draw_ == 0) return Action::wait;
  updates_since_draw_ = 0;
  return Action::draw;
}

std::uint32_t FrameTiming::TimeToWait() const {
  if (multiplier_ <= 0) return static_cast<std::uint32_t>(update_length);
  return static_cast<std::uint32_t>(std::max(std::ceil(UpdateLength() - accumulated_), 1.0));
}

void FrameTiming::Restart(std::uint32_t now) {
  last_ = now;
  accumulated_ = 0;
}

}  // namespace Plim
