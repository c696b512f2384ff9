#pragma once

#include "lib/math/geometry.h"

namespace zarno::vantel {

using math::Dimensions2;
using math::Point2;

enum class EventKind {
  position,  // where the pointer is: once in every step, whether it moved or not
  select_press,
  select_release,
  context_press,
  context_release,
  middle_press,
  middle_release,
  wheel,      // notches
  character,  // unit
  key_press,  // key; repeat
  key_release,
};

// Something that the player did, as the controls hear it.
struct Event {
  EventKind kind;
  Point2<int> position = {};  // of the pointer in the window; `nowhere` when it isn't there
  int key = 0;                // see platform/keys.h
  char16_t unit = 0;
  int notches = 0;      // positive away from the player
  int clicks = 1;       // 2 for the second press of a double click
  bool repeat = false;  // the key has been held for a while
  // Somebody has answered it already. Whoever hears it now only tidies up: lets go of what was held.
  bool handled = false;
};

inline constexpr Point2<int> nowhere{-1'000'000, -1'000'000};

}  // namespace zarno::vantel
