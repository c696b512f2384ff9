#pragma once

// The dice of the game's rules. A level drawn with the same seed is the same level, so the order of the draws
// is part of the behaviour: draw into named variables.

#include <cstdint>

namespace zarno {

inline constexpr int largest_random = 32767;

class Random {
 public:
  explicit Random(std::uint32_t seed = 1) : state_(seed) {}
  void seed(std::uint32_t seed) { state_ = seed; }
  std::uint32_t state() const { return state_; }

  // 0 to 32767.
  int next() {
    state_ = state_ * 214013u + 2531011u;
    return static_cast<int>(state_ >> 16 & 0x7fff);
  }

 private:
  std::uint32_t state_;
};

// The one generator that the whole game draws from, on the main thread.
Random& game_random();
inline int random_number() {
  return game_random().next();
}
// Both ends can come.
inline float random_between(float a, float b) {
  return a + static_cast<float>(random_number()) * (b - a) / static_cast<float>(largest_random);
}

}  // namespace zarno
