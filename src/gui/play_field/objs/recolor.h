#pragma once

#include <memory>

#include "framework/memory_image.h"
#include "logic/places/place_quad.h"

namespace zarno::game::gui {

// The picture in the colours of its place, and mirrored as it says. It is the picture itself when the place
// changes nothing.
std::shared_ptr<const Plim::MemoryImage> recolor(std::shared_ptr<const Plim::MemoryImage> image,
                                                 const logic::PlaceQuad& place);

}  // namespace zarno::game::gui
