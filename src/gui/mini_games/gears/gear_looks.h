#pragma once

#include <memory>

#include "framework/graphics.h"
#include "gui/mini_games/gears/gears_settings.h"

namespace zarno::gears {

// The pictures of one sort of gear, all with the gear's middle in theirs.
struct GearLooks {
  GearLooks(const GearsSettings& settings, const GearType& type);

  std::shared_ptr<const Plim::Image> image;  // may be missing; the gear can be taken all the same
  std::shared_ptr<const Plim::Image> shadow;
};

// The teeth as the rules see them, for the board's designer.
Plim::MemoryImage draw_outline(const GearType& type, const GearsSettings::Tooth& tooth);

// Turned clockwise about its middle, which comes to lie there; the alpha goes to 255.
void draw_turned(const Plim::Graphics& graphics, const Plim::Image& image, Point2<float> middle, float angle,
                 float alpha = 255);

}  // namespace zarno::gears
