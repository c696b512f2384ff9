#pragma once

// Time as the game measures it; the clock never goes backwards.

#include <cstdint>

namespace platform {

// Milliseconds in 32 bits that wrap; compare by unsigned difference.
std::uint32_t ticks();

std::int64_t clock_count();
inline constexpr std::int64_t clock_frequency = 1'000'000'000;  // counts in a second

void sleep_ms(std::uint32_t milliseconds);

}  // namespace platform
