#pragma once

#include "framework/graphics.h"

namespace zarno::game::gui {

// Draws the corners of a picture into the corners of a rectangle, each up to its middle; what is left of the
// picture between them stays out. Nothing when the picture is smaller.
void draw_image_corners(const Plim::Graphics& graphics, const Plim::Image& image, const Plim::Rect& rect);

}  // namespace zarno::game::gui
