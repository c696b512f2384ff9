/*
 * Adds up the players, fades out what stopped players left in tail, applies the master volume and
 * converts to 16 bits, all under the Mix's lock.
 */
#include "platform/sound/mix.h"

#include <algorithm>
#include <cmath>

namespace platform {

void Mix::render(std::span<std::int16_t> out) {
  const std::lock_guard lock(mutex);
  frames_.assign(out.size() / 2, Frame{});
  for (Player* player : players) player->mix(frames_);

  constexpr float tail_decay = 0.99F;
  // Player::stop puts its last frame into the tail. Losing 1% with each frame, it has about 37%
  // left after 100 frames, so a stop makes no click.
  const auto next_sample = [](float value, float& tail) {
    value += tail;
    tail = std::abs(tail) < 1e-5F ? 0 : tail * tail_decay;
    return value;
  };
  const auto to_output = [](float value) {
    return static_cast<std::int16_t>(std::lrint(std::clamp(value * 32768, -32768.F, 32767.F)));
  };
  for (std::size_t i = 0; i < frames_.size(); ++i) {
    const Frame volume = master.next();
    out[2 * i] = to_output(next_sample(frames_[i].left, tail.left) * volume.left);
    out[2 * i + 1] = to_output(next_sample(frames_[i].right, tail.right) * volume.right);
  }
}

}  // namespace platform
