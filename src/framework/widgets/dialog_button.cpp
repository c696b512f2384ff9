/*
 * Draws a button's face as a frame stretched over its whole size instead of pasting it unscaled,
 * and gives it white labels and a hand cursor.
 */
#include "framework/widgets/dialog_button.h"

#include "framework/widgets/default_font.h"

namespace Plim {

DialogButton::DialogButton(int id, ButtonListener& listener) : ButtonWidget(id, listener) {
  hand_cursor = true;
  UseLabelFont(DefaultFont(12));
  SetColorAt(label, {255, 255, 255});
  SetColorAt(hovered_label, {255, 255, 255});
}

void DialogButton::PaintFace(const Graphics& graphics, const Face& face) const {
  if (face) graphics.PasteBoxImage(*face.image, {0, 0, Width(), Height()}, face.Area());
}

}  // namespace Plim
