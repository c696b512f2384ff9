#pragma once

#include <cstdint>
#include <random>

namespace Plim {

// Random numbers for what only decorates, such as the order of the music; the rules have dice of their own.
// The application seeds them, so that a repeated run has the same. For the main thread.
inline std::mt19937& Random() {
  static std::mt19937 numbers(4357);
  return numbers;
}

inline void SeedRandom(std::uint32_t seed) {
  Random().seed(seed == 0 ? 4357 : seed);
}

}  // namespace Plim
