/*
 * Resamples one FrameReader to the output rate and adds it to the mix. input_ is a sliding window
 * of the sound and position_ a place in it. For each output frame, mix has provide_input refill
 * the window if needed, interpolates, applies the fader and moves on by step_. Nothing here takes
 * a lock; MixedPlayer does that around its calls.
 */
#include "platform/sound/player.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {
namespace {

// Between two frames the sound is rebuilt from the `taps` around them, each weighted by a windowed sinc.
constexpr int taps = 16;
constexpr int before = taps / 2 - 1;  // frames ahead of the pair that the position lies in
constexpr int phases = 256;

using Weights = std::array<float, taps>;

// The table has one row more than there are phases, so that interpolate can read the row after the
// last phase.
std::array<Weights, phases + 1> make_weights() {
  std::array<Weights, phases + 1> table{};
  for (int phase = 0; phase <= phases; ++phase) {
    for (int tap = 0; tap < taps; ++tap) {
      // Distance in frames from the position to the tap. At phase 128, tap 7 lies at -0.5 and tap
      // 8 at 0.5.
      const double distance = tap - before - static_cast<double>(phase) / phases;
      const double angle = std::numbers::pi * distance;
      const double sinc = distance == 0 ? 1 : std::sin(angle) / angle;
      // A Blackman window: it is 1 at the position and falls to 0 at 8 frames away, so the cut-off
      // sinc ends without a step.
      const double window = 0.42 + 0.5 * std::cos(2 * angle / taps) + 0.08 * std::cos(4 * angle / taps);
      table[phase][tap] = static_cast<float>(sinc * window);
    }
  }
  return table;
}

// The fraction must be at least 0 and below 1. For 0.3 the exact phase is 76.8, so the weights lie
// 0.8 of the way from row 76 to row 77.
Frame interpolate(const Frame* frames, double fraction) {
  static const std::array<Weights, phases + 1> table = make_weights();
  const double exact = fraction * phases;
  const int phase = static_cast<int>(exact);
  const float rest = static_cast<float>(exact - phase);
  const Weights& low = table[phase];
  const Weights& high = table[phase + 1];
  Frame sum;
  for (int tap = 0; tap < taps; ++tap) {
    const float weight = low[tap] + (high[tap] - low[tap]) * rest;
    sum.left += frames[tap].left * weight;
    sum.right += frames[tap].right * weight;
  }
  return sum;
}

}  // namespace

Frame Fader::next() {
  constexpr float speed = 0.01F;  // some 2 ms to come two thirds of the way
  const auto approach = [](float& current, float target) {
    // The steps shrink with the distance, so the last bit is jumped to reach the target exactly.
    current = std::abs(target - current) < 1e-5F ? target : current + (target - current) * speed;
  };
  approach(current_.left, target_.left);
  approach(current_.right, target_.right);
  return current_;
}

Player::Player(std::unique_ptr<FrameReader> reader, Frame& tail) : reader_(std::move(reader)), tail_(tail) {
  set_frequency(reader_->frequency());
  forget_input();
}

void Player::play(bool loop) {
  looping_ = loop;
  // On a playing sound just the loop flag changes.
  if (playing_) return;
  fader_.settle();
  playing_ = true;
}

void Player::stop() {
  playing_ = false;
  // The last frame goes on fading in the tail instead of breaking off with a click. Clearing last_
  // makes a second stop add nothing.
  tail_.left += last_.left;
  tail_.right += last_.right;
  last_ = {};
}

bool Player::seek(std::int64_t frame) {
  if (!reader_->seek(frame)) return false;
  forget_input();
  return true;
}

bool Player::seek_pattern(int order) {
  if (!reader_->seek_pattern(order)) return false;
  forget_input();
  return true;
}

void Player::set_frequency(int hertz) {
  // Input frames for each output frame: 22050 Hz gives 0.5.
  step_ = std::clamp(static_cast<double>(hertz) / output_frequency, 0.001, static_cast<double>(taps));
}

void Player::forget_input() {
  // Seven silent frames stand before the sound, so position 0 puts its first frame on tap 7, where
  // the interpolation is centred.
  std::fill_n(input_.begin(), before, Frame{});
  filled_ = before;
  position_ = 0;
  at_end_ = false;
}

// False when the sound is over.
bool Player::provide_input() {
  const auto used = static_cast<std::size_t>(position_);
  if (used + taps <= filled_) return true;
  // After the end the sound lasts while the frame on tap 7 is a real one; the taps behind it read
  // silence.
  if (at_end_ && !looping_) return used + before < filled_;

  // The frames still needed move to the front, and position_ keeps its fraction.
  std::copy(input_.begin() + used, input_.begin() + filled_, input_.begin());
  filled_ -= used;
  position_ -= static_cast<double>(used);
  // The last 16 places are kept from the reader, so there is always silence behind the final frame
  // for the taps to read.
  const std::span<Frame> input(input_.begin(), input_.size() - taps);
  std::size_t count = reader_->read(input.subspan(filled_));
  filled_ += count;
  // A loop shorter than the window is read several times over. An empty read after the seek has to
  // end this, or it would go on forever.
  while (filled_ < input.size() && looping_ && reader_->seek(reader_->loop_start())) {
    count = reader_->read(input.subspan(filled_));
    if (count == 0) break;
    filled_ += count;
  }
  at_end_ = filled_ < input.size();
  std::fill(input_.begin() + filled_, input_.end(), Frame{});
  return before < filled_;
}

void Player::mix(std::span<Frame> out) {
  for (Frame& frame : out) {
    if (!playing_) return;
    if (!provide_input()) {
      // stop comes first, to pass the last frame to the tail; the rewind then lets the next play
      // begin at the start.
      stop();
      seek(0);
      return;
    }
    const auto index = static_cast<std::size_t>(position_);
    const Frame sound = interpolate(&input_[index], position_ - static_cast<double>(index));
    const Frame gain = fader_.next();
    last_ = {sound.left * gain.left, sound.right * gain.right};
    frame.left += last_.left;
    frame.right += last_.right;
    position_ += step_;
  }
}

}  // namespace platform
