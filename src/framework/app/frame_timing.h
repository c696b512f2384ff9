#pragma once

#include <cstdint>

namespace Plim {

// Decides what the main loop does next, so that updates keep a steady rate whatever the display does: one
// every ten milliseconds by the clock, or as many as are due with each of the display's frames, so that
// steady motion looks steady. Times are milliseconds that may wrap.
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
  // Frames a second; 0 goes by the clock. A display that holds no frame back, or is late with them, doesn't
  // change the game's speed.
  void PaceByDisplay(int refresh_rate);
  // How many updates the frame that is to be drawn stands for. Between them there may be a part of one.
  double UpdatesInFrame() const { return updates_in_frame_; }

 private:
  double UpdateLength() const;
  bool BeginUpdates();

  double multiplier_ = 1;
  double accumulated_ = 0;
  std::uint32_t last_;
  int updates_since_draw_ = 0;
  double frame_length_ = 0;  // 0: by the clock
  double due_updates_ = 0;   // of the frames that have begun
  double updates_in_frame_ = 0;
  double updates_to_draw_ = 0;
  bool pending_draw_ = false;
  bool waited_ = false;  // for the clock, since the last frame began
};

}  // namespace Plim
