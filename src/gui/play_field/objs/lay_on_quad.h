#pragma once

#include <memory>

#include "framework/memory_image.h"
#include "logic/places/place_quad.h"

namespace zarno::game::gui {

// The picture as it lies on its place: turned, scaled, seen in perspective. The result is as large as the box
// around the quad's corners. It is the picture itself when it already fits.
//
// Every pixel takes the mean of just that part of the picture which lies under it, so that edges are smooth
// and nothing is lost of fine lines. That is slow: it is meant for pictures that are drawn many times.
std::shared_ptr<const Plim::MemoryImage> lay_on_quad(std::shared_ptr<const Plim::MemoryImage> image,
                                                     const logic::PlaceQuad& quad);

}  // namespace zarno::game::gui
