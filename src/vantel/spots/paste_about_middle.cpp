/*
 * Draws a part of a picture, plainly or scaled and turned about its middle.
 */
#include "vantel/spots/paste_about_middle.h"

namespace zarno::vantel {

void paste_about_middle(const Plim::Graphics& graphics, const Plim::Image& image, const Plim::Rect& part,
                        Point2<float> position, const PictureLook& look) {
  Plim::Graphics pen = graphics;
  if (look.additive) pen.UseDrawMode(Plim::DrawMode::additive);
  const float half_width = static_cast<float>(part.width) / 2;
  const float half_height = static_cast<float>(part.height) / 2;
  // Only exactly 1 and 0 take the plain way. Otherwise a part of 40 by 20 has its middle at (20,
  // 10), counted from its own corner.
  if (look.scale == 1 && look.angle == 0) {
    pen.PasteImagePartAt(image, position.x, position.y, part);
  } else {
    pen.PasteImageRotated(image, position.x, position.y, look.angle, half_width, half_height, part,
                          look.scale);
  }
}

}  // namespace zarno::vantel
