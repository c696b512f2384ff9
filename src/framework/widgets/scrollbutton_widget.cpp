/*
 * Draws the raised grey block that scroll bar thumbs and unpressed buttons share, and the arrow on
 * the buttons. A pressed button gets a flat face with an outline instead, and its arrow moves by
 * one pixel.
 */
#include "framework/widgets/scrollbutton_widget.h"

namespace Plim {

namespace {

constexpr Color block_face(212, 212, 212);
constexpr Color block_shadow(132, 132, 132);

}  // namespace

void PaintScrollBlock(const Graphics& graphics, const Rect& area) {
  const auto [x, y, width, height] = area;
  Graphics pen = graphics;
  const auto fill = [&](const Color& color, const Rect& box) {
    pen.UseColor(color);
    pen.FillBox(box);
  };
  // The order settles the corners: the shadow lines come last and cover the end pixels of the
  // white ones, which lie one pixel inside the edge.
  fill(block_face, area);
  fill({255, 255, 255}, {x + 1, y + 1, width - 2, 1});
  fill({255, 255, 255}, {x + 1, y + 1, 1, height - 2});
  fill({}, {x, y + height - 1, width, 1});
  fill({}, {x + width - 1, y, 1, height});
  fill(block_shadow, {x + 1, y + height - 2, width - 2, 1});
  fill(block_shadow, {x + width - 2, y + 1, 1, height - 2});
}

ScrollbuttonWidget::ScrollbuttonWidget(int id, ButtonListener& listener, Arrow arrow)
    : ButtonWidget(id, listener), arrow_(arrow) {}

void ScrollbuttonWidget::SetArrow(Arrow arrow) {
  arrow_ = arrow;
  Invalidate();
}

void ScrollbuttonWidget::PaintFrame(const Graphics& graphics, bool pressed) const {
  Graphics pen = graphics;
  if (pressed) {
    pen.UseColor(block_face);
    pen.FillBox({0, 0, Width(), Height()});
    pen.UseColor(block_shadow);
    pen.OutlineBox({0, 0, Width() - 1, Height() - 1});
  } else {
    PaintScrollBlock(pen, {0, 0, Width(), Height()});
  }

  // Four strips, the shortest at the tip.
  pen.UseColor(IsDisabled() ? block_shadow : Color());
  const int shift = pressed ? 1 : 0;
  const bool vertical = arrow_ == Arrow::up || arrow_ == Arrow::down;
  const bool tip_first = arrow_ == Arrow::up || arrow_ == Arrow::left;
  for (int i = 0; i < 4; ++i) {
    // On an unpressed 16 by 16 button with an up arrow, the strips lie in rows 6 to 9, start at
    // columns 7, 6, 5 and 4 and are 1, 3, 5 and 7 long. For down and right, 3 - i puts the
    // shortest last.
    const int along = ((vertical ? Height() : Width()) - 4) / 2 + shift + (tip_first ? i : 3 - i);
    const int across = (vertical ? Width() : Height()) / 2 - i - 1 + shift;
    const int length = 2 * i + 1;
    pen.FillBox(vertical ? Rect{across, along, length, 1} : Rect{along, across, 1, length});
  }
}

}  // namespace Plim
