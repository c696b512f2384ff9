/*
 * Derives game time and machine time from one steady clock; a held value replaces it in ticks()
 * alone.
 */
#include "platform/clock.h"

#include <atomic>
#include <chrono>
#include <thread>

namespace platform {

namespace {

std::atomic<std::optional<std::uint32_t>> held;

}  // namespace

std::int64_t clock_count() {
  return std::chrono::nanoseconds(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::uint32_t ticks() {
  return held.load().value_or(machine_ticks());
}

void hold_ticks(std::optional<std::uint32_t> time) {
  held = time;
}

std::uint32_t machine_ticks() {
  // 1'000'000 counts make a millisecond; the cast keeps the low 32 bits, which wrap after about
  // 49.7 days.
  return static_cast<std::uint32_t>(clock_count() / (clock_frequency / 1000));
}

void sleep_ms(std::uint32_t milliseconds) {
  std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

}  // namespace platform
