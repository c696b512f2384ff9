#pragma once

#include <cstdint>

namespace zarno::game::logic {

// What the mouse cursor says about the thing under it. The ones from `ghost_inside` on are the play field's.
enum class CursorKind : std::int32_t {
  pointer,
  candle,  // the part that makes a lamp is at hand
  match,   // what lights the lamp is at hand
  lock_open,
  lock,
  magnify,  // a click shows it from near
  attach,   // a part is at hand
  turn_on,
  turn_off,
  ghost_inside,
  ghost_outside,
  hand,
  dragging,
};

}  // namespace zarno::game::logic
