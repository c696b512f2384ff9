#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "platform/sound/player.h"

namespace platform {

// What sounds now. The sound card's thread renders it while the game changes it.
struct Mix {
  std::mutex mutex;
  std::vector<Player*> players;
  Fader master;
  Frame tail;

  int voices = 0;  // of the game's thread alone

  // Interleaved stereo.
  void render(std::span<std::int16_t> out);

 private:
  std::vector<Frame> frames_;
};

// A player that takes part in the mix as long as this stands.
class MixedPlayer {
 public:
  MixedPlayer(std::shared_ptr<Mix> mix, std::unique_ptr<FrameReader> reader)
      : mix_(std::move(mix)), player_(std::move(reader), mix_->tail) {
    const std::lock_guard lock(mix_->mutex);
    mix_->players.push_back(&player_);
  }
  MixedPlayer(const MixedPlayer&) = delete;
  MixedPlayer& operator=(const MixedPlayer&) = delete;
  ~MixedPlayer() {
    const std::lock_guard lock(mix_->mutex);
    player_.stop();
    std::erase(mix_->players, &player_);
  }

  template <class Action>
  auto locked(Action action) {
    const std::lock_guard lock(mix_->mutex);
    return action(player_);
  }
  bool playing() const {
    const std::lock_guard lock(mix_->mutex);
    return player_.playing();
  }
  const FrameReader& reader() const { return player_.reader(); }

 private:
  std::shared_ptr<Mix> mix_;
  Player player_;
};

}  // namespace platform
