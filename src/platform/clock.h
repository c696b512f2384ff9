#pragma once

// The clock never goes backwards.

#include <cstdint>
#include <optional>

namespace platform {

// Time as the game measures it: milliseconds in 32 bits that wrap; compare by unsigned difference.
std::uint32_t ticks();
// From now on the game's time stands at this, so that a run can be repeated exactly; with nothing it goes on
// with the machine's.
void hold_ticks(std::optional<std::uint32_t> time);
// The machine's own time, for whoever waits.
std::uint32_t machine_ticks();

std::int64_t clock_count();
inline constexpr std::int64_t clock_frequency = 1'000'000'000;  // counts in a second

void sleep_ms(std::uint32_t milliseconds);

}  // namespace platform
