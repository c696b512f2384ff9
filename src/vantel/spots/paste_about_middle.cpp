#include "vantel/spots/paste_about_middle.h"

#include <cmath>

namespace zarno::vantel {

void paste_about_middle(const Plim::Graphics& graphics, const Plim::Image& image, const Plim::Rect& part,
                        Point2<float> position, const PictureLook& look) {
  Plim::Graphics pen = graphics;
  if (look.additive) pen.UseDrawMode(Plim::DrawMode::additive);
  const float half_width = static_cast<float>(part.width) / 2;
  const float half_height = static_cast<float>(part.height) / 2;
  if (look.scale == 1 && look.angle == 0) {
    pen.PasteImagePartAt(image, position.x, position.y, part);
  } else if (look.scale == 1) {
    pen.PasteImageRotated(image, position.x, position.y, look.angle, half_width, half_height, part);
  } else if (look.additive) {
    const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
    pen.PasteImagePartStretched(image,
                                {round(position.x + half_width * (1 - look.scale)),
                                 round(position.y + half_height * (1 - look.scale)),
                                 round(2 * half_width * look.scale), round(2 * half_height * look.scale)},
                                part);
  } else {
    const float along = look.scale * std::cos(look.angle);
    const float across = look.scale * std::sin(look.angle);
    pen.PasteImageTransformed(image, position.x + half_width, position.y + half_height,
                              {{{along, across, 0}, {-across, along, 0}, {0, 0, 1}}}, part);
  }
}

}  // namespace zarno::vantel
