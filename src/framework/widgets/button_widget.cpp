/*
 * Turns the mouse events of a widget into calls to a ButtonListener and draws the button from its
 * state. Paint picks the pictures or the plain frame and then puts the label on top. The enter and
 * leave events and Tick share hover_alpha_, the strength of the hovered face, which PaintFaces
 * reads. Tick asks for a new drawing only when that strength has changed.
 */
#include "framework/widgets/button_widget.h"

#include <algorithm>
#include <utility>

#include "framework/widgets/default_font.h"
#include "framework/widgets/widget_manager.h"

namespace Plim {

ButtonWidget::ButtonWidget(int id, ButtonListener& listener) : id_(id), listener_(listener) {
  SetColorAt(light_edge, {255, 255, 255});
  SetColorAt(shadow_edge, {132, 132, 132});
  SetColorAt(face, {212, 212, 212});
}

void ButtonWidget::SetLabel(std::u16string text, Justify justify) {
  label_ = std::move(text);
  justify_ = justify;
  Invalidate();
}

void ButtonWidget::UseLabelFont(FontPtr font) {
  font_ = std::move(font);
  Invalidate();
}

void ButtonWidget::SetFaces(Faces faces) {
  faces_ = std::move(faces);
  Invalidate();
}

void ButtonWidget::SetFade(double in, double out) {
  fade_in_ = in;
  fade_out_ = out;
}

void ButtonWidget::SetInverted(bool inverted) {
  inverted_ = inverted;
  Invalidate();
}

void ButtonWidget::SetFrame(bool frame) {
  frame_ = frame;
  Invalidate();
}

void ButtonWidget::Tick() {
  if (IsDown() && IsOver()) listener_.OnButtonHeldTick(id_);
  // Grows while the pointer is over the button, stands still while the button is held with the
  // pointer elsewhere, and shrinks otherwise. With a fade_in_ of 0.25 it goes from 0 to 1 in four
  // updates.
  const double alpha = IsOver()   ? std::min(hover_alpha_ + fade_in_, 1.0)
                       : IsDown() ? hover_alpha_
                                  : std::max(hover_alpha_ - fade_out_, 0.0);
  if (std::exchange(hover_alpha_, alpha) != alpha) Invalidate();
}

void ButtonWidget::OnMouseEnter() {
  // Without a fade the hovered face is drawn by the last case of PaintFaces, which needs 0 here. A
  // rest from fading out would leave the face partly transparent for as long as the pointer stays.
  if (fade_in_ == 0) hover_alpha_ = 0;
  Invalidate();
  listener_.OnButtonEnter(id_);
}

void ButtonWidget::OnMouseLeave() {
  // What appeared at once may still fade out.
  hover_alpha_ = fade_out_ == 0 ? 0 : hover_alpha_ == 0 ? 1 : hover_alpha_;
  Invalidate();
  listener_.OnButtonLeave(id_);
}

void ButtonWidget::OnMouseMove(int x, int y) {
  listener_.OnButtonMove(id_, x, y);
}

void ButtonWidget::OnMousePress(int /*x*/, int /*y*/, MouseButton /*button*/, int clicks) {
  Invalidate();
  listener_.OnButtonDown(id_, clicks);
}

void ButtonWidget::OnMouseRelease(int /*x*/, int /*y*/, MouseButton /*button*/) {
  Invalidate();
  // Several mouse buttons pressed together make one click.
  if (IsOver() && !IsDown() && Manager()->IsApplicationActive()) listener_.OnButtonClick(id_);
}

void ButtonWidget::Paint(Graphics& graphics) {
  // An inverted button looks released while it is held.
  const bool pressed = IsPressedLook() != inverted_;
  if (faces_.normal || faces_.pressed)
    PaintFaces(graphics, pressed);
  else if (frame_)
    PaintFrame(graphics, pressed);
  if (!label_.empty()) PaintLabel(graphics, pressed);
}

void ButtonWidget::PaintFrame(const Graphics& graphics, bool pressed) const {
  Graphics pen = graphics;
  const auto fill = [&](ColorIndex color, const Rect& box) {
    pen.UseColor(GetColorAt(color));
    pen.FillBox(box);
  };
  const int width = Width();
  const int height = Height();
  fill(face, {0, 0, width, height});
  const ColorIndex upper = pressed ? dark_edge : light_edge;
  const ColorIndex lower = pressed ? light_edge : dark_edge;
  // The upper edges stop a pixel short of the far corners, which belong to the lower edges: with a
  // width of 100 this line covers columns 0 to 98.
  fill(upper, {0, 0, width - 1, 1});
  fill(upper, {0, 0, 1, height - 1});
  fill(lower, {0, height - 1, width, 1});
  fill(lower, {width - 1, 0, 1, height});
  if (pressed) {
    fill(shadow_edge, {1, 1, width - 3, 1});
    fill(shadow_edge, {1, 1, 1, height - 3});
  } else {
    fill(shadow_edge, {1, height - 2, width - 2, 1});
    fill(shadow_edge, {width - 2, 1, 1, height - 2});
  }
}

void ButtonWidget::PaintFaces(const Graphics& graphics, bool pressed) const {
  const Face& active = faces_.hovered ? faces_.hovered : faces_.normal;
  if (pressed) {
    Graphics pen = graphics;
    // A picture made for the pressed state stays in place; another face is moved to show the
    // press.
    if (!faces_.pressed) pen.Offset(press_offset.x, press_offset.y);
    PaintFace(pen, faces_.pressed ? faces_.pressed : active);
  } else if (IsDisabled() && faces_.disabled) {
    PaintFace(graphics, faces_.disabled);
  } else if (hover_alpha_ > 0 && faces_.hovered) {
    // The normal face is needed beneath only while the hovered one is still partly transparent. At
    // a strength of 0.5 the tint's alpha is 127.
    if (hover_alpha_ < 1) PaintFace(graphics, faces_.normal);
    Graphics pen = graphics;
    pen.UseColor({255, 255, 255, static_cast<int>(hover_alpha_ * 255)});
    pen.UseImageTint(true);
    PaintFace(pen, faces_.hovered);
  } else {
    PaintFace(graphics, IsOver() || IsDown() ? active : faces_.normal);
  }
}

void ButtonWidget::PaintFace(const Graphics& graphics, const Face& face) const {
  if (face) graphics.PasteImagePart(*face.image, 0, 0, face.Area());
}

void ButtonWidget::PaintLabel(Graphics& graphics, bool pressed) {
  if (!font_) font_ = DefaultFont(10);
  // Negative when the label is wider than the button. With a width of 100 and a text of 60, 40 are
  // free: x is 20 when centred and 40 at the right.
  const int free = Width() - font_->TextWidth(label_);
  const int x = justify_ == Justify::center ? free / 2 : justify_ == Justify::right ? free : 0;
  // This changes the caller's graphics, while faces and frame are drawn with copies, so the label
  // has to come last in Paint.
  graphics.UseFont(font_);
  graphics.UseColor(GetColorAt(IsOver() ? hovered_label : label));
  if (pressed) graphics.Offset(press_offset.x, press_offset.y);
  graphics.WriteText(label_, x + label_offset.x, font_->BaseLineIn(Height()) + label_offset.y);
}

}  // namespace Plim
