#pragma once

#include <cstdint>

namespace Plim {

// Decides what the main loop does next, so that updates keep a steady rate whatever the display does: one
// every ten milliseconds. Times are milliseconds that may wrap.
class FrameTiming {
 public:
  enum class Action { update, draw, wait };

  explicit FrameTiming(std::uint32_t now) : last_(now) {}

  Action Next(std::uint32_t now);
  // How long nothing will be due.
  std::uint32_t TimeToWait() const;

  // Forgets the time since the last call; for a program that stood still on purpose.
  void Restart(std::uint32_t now);
  // The speed of the game, 1 at first; at 0 it stands still.
  void SetUpdateMultiplier(double multiplier) { multiplier_ = multiplier; }

 private:
  double UpdateLength() const;

  double multiplier_ = 1;
  double accumulated_ = 0;
  std::uint32_t last_;
  int updates_since_draw_ = 0;
};

}  // namespace Plim
