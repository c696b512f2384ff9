#pragma once

#include "lib/math/geometry.h"
#include "vantel/controls/tooltip.h"

namespace zarno::game::gui {

// Puts a tooltip with a pointer so that it points at the target and stays on the screen: above it and to its
// left, so far to the right of it as the offset says, or turned to another side.
void place_pointer_tooltip(vantel::Tooltip& tooltip, math::Point2<int> target, int offset);

// The same for a hint at the pointer, which begins there.
void place_hint(vantel::Tooltip& tooltip, math::Point2<int> pointer);

}  // namespace zarno::game::gui
