/*
 * Fills a rectangle with four pieces cut from the corners of a picture at least as large, so that
 * the picture's edges show without any scaling.
 */
#include "gui/screens/image_corners.h"

namespace zarno::game::gui {

void draw_image_corners(const Plim::Graphics& graphics, const Plim::Image& image, const Plim::Rect& rect) {
  const int image_width = image.CellWidth(), image_height = image.CellHeight();
  if (image_width < rect.width || image_height < rect.height) return;
  // An odd pixel goes to the right and the bottom, so the pieces meet without a gap: 101 by 51
  // gives left 50, right 51, top 25 and bottom 26.
  const int left = rect.width / 2, top = rect.height / 2;
  const int right = rect.width - left, bottom = rect.height - top;
  const int x = rect.x, y = rect.y;
  graphics.PasteImagePart(image, x, y, {0, 0, left, top});
  graphics.PasteImagePart(image, x, y + top, {0, image_height - bottom, left, bottom});
  // Counted from the picture's far edge: with a picture 200 wide and right 51 the piece begins at
  // 149.
  graphics.PasteImagePart(image, x + left, y, {image_width - right, 0, right, top});
  graphics.PasteImagePart(image, x + left, y + top,
                          {image_width - right, image_height - bottom, right, bottom});
}

}  // namespace zarno::game::gui
