#pragma once

#include <string>
#include <vector>

#include "framework/demo/demo.h"

namespace Plim {

// How the program's time goes on: at which speed, step by step, or up to some moment without waiting for the
// clock. Whoever watches a demo steers it with single letters.
class Playback {
 public:
  explicit Playback(const Demo& demo) : demo_(demo) {}

  void ToggleSlowMotion() { speed_ = speed_ == 0.25 ? 1 : 0.25; }
  // One update, then the program stands still.
  void Step();
  void Continue() { paused_ = false; }
  void TakeLetter(char16_t letter);

  // Of the game; 0 while it pauses.
  double Speed() const { return paused_ ? 0 : speed_; }
  bool IsFast() const;
  // That it goes on by one update only, which is seen and heard like any other.
  bool IsStep() const { return !fast_forward_ && target_ == step_end_; }
  bool IsSilent() const { return silent_; }

  // What is asked of the watcher, line by line; empty when nothing is.
  std::vector<std::u16string> Question() const;
  // The answer to the question where to jump, kept from one demo to the next.
  std::string jump_time;

 private:
  enum class Asking { nothing, time, marker };

  void GoOnByOne();
  void Write(char16_t letter);
  void Ask(Asking asking, std::string answer);
  void TakeAnswer();
  std::vector<DemoMarker> MarkersAhead() const;

  const Demo& demo_;
  double speed_ = 1;
  bool paused_ = false;
  bool fast_forward_ = false;
  bool silent_ = false;
  int target_ = 0;
  int step_end_ = 0;
  Asking asking_ = Asking::nothing;
  std::string answer_;
};

// "hours:minutes:seconds"
std::string ClockText(int updates);

}  // namespace Plim
