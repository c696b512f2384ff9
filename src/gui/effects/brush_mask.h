#pragma once

#include "framework/memory_image.h"
#include "gui/effects/brush_params.h"

namespace zarno::game::gui {

// What the brush leaves at a single point, in white, which is the middle of the picture.
Plim::MemoryImage make_brush_mask(const BrushParams& brush);

}  // namespace zarno::game::gui
