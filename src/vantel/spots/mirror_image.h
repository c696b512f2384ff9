#pragma once

#include "framework/memory_image.h"

namespace zarno::vantel {

// Left becomes right, top becomes bottom, or both.
void mirror_image(Plim::MemoryImage& image, bool horizontally, bool vertically);

}  // namespace zarno::vantel
