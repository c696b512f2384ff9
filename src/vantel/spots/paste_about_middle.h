#pragma once

#include "framework/graphics.h"
#include "vantel/events/event.h"

namespace zarno::vantel {

struct PictureLook {
  float scale = 1;
  float angle = 0;  // radians, counter-clockwise
  bool additive = false;
};

// Scales and turns a part of a picture about its middle. The position is where its upper left corner would be
// otherwise.
void paste_about_middle(const Plim::Graphics& graphics, const Plim::Image& image, const Plim::Rect& part,
                        Point2<float> position, const PictureLook& look);

}  // namespace zarno::vantel
