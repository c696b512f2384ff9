/*
 * Lays out and draws a box with a header, wrapped lines and a footer or buttons, and passes the
 * buttons' events on to a DialogListener together with the dialog's id. ContentArea gives the room
 * inside the insets, which both Paint and OnBoundsChanged build on. MeasureHeightFor adds up the
 * same parts beforehand, so a change to the spacing in one of them has to be matched in the
 * others. Dragging moves the whole dialog and keeps the grabbed point under the pointer.
 */
#include "framework/widgets/dialog.h"

#include <algorithm>
#include <utility>

#include "framework/app/plim_app_base.h"
#include "framework/widgets/default_font.h"
#include "framework/widgets/widget_manager.h"
#include "platform/text.h"

namespace Plim {

namespace {

// Above the footer and the buttons.
constexpr int gap = 8;
// How far a dialog may be dragged out of the window.
constexpr int overhang = 8;

// The default text serves only when there is no application object.
std::u16string AppString(const char* key, const char* default_text) {
  return platform::to_wide(gPlimAppBase ? gPlimAppBase->GetString(key) : default_text);
}

// From the top of the letters to the base line, without the blank rows above them.
int TextAscent(const Font& font) {
  return font.AscentPixels() - font.AscentPadding();
}

}  // namespace

Dialog::Dialog(int id, bool modal, DialogTexts texts, DialogButtons buttons, DialogListener& listener,
               const DialogImages& images)
    : id_(id),
      modal_(modal),
      texts_(std::move(texts)),
      listener_(listener),
      box_(images.box),
      header_font_(DefaultFont(14)),
      body_font_(DefaultFont(12)),
      button_height_(images.button ? images.button->PixelHeight() : 24) {
  switch (buttons) {
    case DialogButtons::yes_no:
      yes_ = AddButton(yes_button, u"YES", images);
      no_ = AddButton(no_button, u"NO", images);
      break;
    case DialogButtons::ok_cancel:
      yes_ = AddButton(yes_button, AppString("DIALOG_BUTTON_OK", "OK"), images);
      no_ = AddButton(no_button, AppString("DIALOG_BUTTON_CANCEL", "CANCEL"), images);
      break;
    case DialogButtons::footer:
      // Takes the footer's text away for the label. Left in texts_, it would be measured and
      // painted a second time below the lines.
      yes_ = AddButton(yes_button, std::exchange(texts_.footer, {}), images);
      break;
    case DialogButtons::none:
      break;
  }
  const Color white(255, 255, 255);
  const Color on_button = images.button ? white : Color();
  // The buttons have to exist by now, as SetColorAt passes the label colours on to them.
  SetColorAt(header, white);
  SetColorAt(lines, {255, 255, 0});
  SetColorAt(footer, white);
  SetColorAt(button_label, on_button);
  SetColorAt(hovered_button_label, on_button);
  SetColorAt(fill, {80, 80, 80});
  SetColorAt(outline, white);
}

std::shared_ptr<DialogButton> Dialog::AddButton(int id, std::u16string label, const DialogImages& images) {
  // ButtonListener is a private base, so the conversion must be made here; make_shared would have
  // no access to it.
  auto button = std::make_shared<DialogButton>(id, static_cast<ButtonListener&>(*this));
  button->SetLabel(std::move(label));
  // Without an image this face is empty, and the button draws its plain frame.
  button->SetFaces({.normal = {images.button, {}}});
  AddChild(button);
  return button;
}

void Dialog::UseButtonFont(const FontPtr& font) {
  for (const auto& button : {yes_, no_}) {
    if (button) button->UseLabelFont(font);
  }
}

void Dialog::UseHeaderFont(FontPtr font) {
  header_font_ = std::move(font);
  Invalidate();
}

void Dialog::UseBodyFont(FontPtr font) {
  body_font_ = std::move(font);
  Invalidate();
}

void Dialog::SetColorAt(std::size_t index, const Color& color) {
  Widget::SetColorAt(index, color);
  if (index != button_label && index != hovered_button_label) return;
  for (const auto& button : {yes_, no_}) {
    if (button)
      button->SetColorAt(index == button_label ? ButtonWidget::label : ButtonWidget::hovered_label, color);
  }
}

void Dialog::SetLook(const DialogLook& look) {
  look_ = look;
  // The insets and button margins may have changed though the size hasn't, so the buttons are
  // placed again.
  OnBoundsChanged();
  Invalidate();
}

Rect Dialog::ContentArea() const {
  return look_.content.Inside(look_.frame.Inside({0, 0, Width(), Height()}));
}

int Dialog::MeasureHeightFor(int width) {
  int height = 0;
  // Space goes before a part only when something stands above it. A header of 20 and lines of 30
  // with a header_gap of 10 make 60; lines alone make 30.
  const auto add = [&](int part, int space) { height += part + (height == 0 ? 0 : space); };
  if (!texts_.header.empty()) add(header_font_->HeightPixels() - header_font_->AscentPadding(), 0);
  // Insets taken from an empty rectangle leave negative sizes, which tell how much they use up.
  // With the default look that is -48 each way.
  const Rect nothing = look_.content.Inside(look_.frame.Inside({}));
  if (!texts_.lines.empty()) {
    MemoryImage nowhere;
    Graphics graphics(nowhere);
    graphics.UseFont(body_font_);
    // The 4 are the two pixels that Paint leaves free on either side of the lines. A width of 300
    // with the default look leaves 248 for the text, and a different value here would break the
    // lines in other places than Paint does.
    add(graphics.WrappedTextHeight(width + nothing.width - 4, texts_.lines,
                                   body_font_->LineAdvance() + look_.line_spacing),
        look_.header_gap);
  }
  if (!texts_.footer.empty()) add(header_font_->LineAdvance(), gap);
  if (yes_) add(button_height_ + gap, gap);
  return height - nothing.height;
}

void Dialog::OnBoundsChanged() {
  const Rect area = ContentArea();
  const int y = area.y + area.height - button_height_;
  if (no_) {
    // Two buttons share what the margins and the space between them leave. An area of 200 with the
    // default look gives 96 to each, and the second begins 104 after the first. There is no no_
    // without a yes_, so yes_ needs no check here.
    const int width = (area.width - 2 * look_.button_side_margin - look_.button_spacing) / 2;
    const int x = area.x + look_.button_side_margin;
    yes_->SetBounds({x, y, width, button_height_});
    no_->SetBounds({x + width + look_.button_spacing, y, width, button_height_});
  } else if (yes_) {
    yes_->SetBounds({area.x, y, area.width, button_height_});
  }
}

void Dialog::Paint(Graphics& graphics) {
  const int width = Width();
  const int height = Height();
  if (box_) {
    graphics.PasteBoxImage(*box_, look_.frame.Inside({0, 0, width, height}));
  } else {
    graphics.UseColor({0, 0, 0, 128});
    // The two strips of shadow meet at height - 12 without overlapping, since half transparent
    // black drawn twice would make a darker corner.
    graphics.FillBox({width - 12, 24, 12, height - 36});
    graphics.FillBox({24, height - 12, width - 24, 12});
    graphics.UseColor(GetColorAt(fill));
    graphics.FillBox({13, 13, width - 26, height - 26});
    graphics.UseColor(GetColorAt(outline));
    graphics.OutlineBox({12, 12, width - 25, height - 25});
  }

  const auto write_line = [&](const std::u16string& text, ColorIndex color, int y) {
    graphics.UseFont(header_font_);
    graphics.UseColor(GetColorAt(color));
    PaintCenteredLine(graphics, y, text);
  };
  const Rect area = ContentArea();
  int y = area.y;
  if (!texts_.header.empty()) {
    // Text is placed by its base line, so y first goes down by the ascent, and after writing by
    // the rest of the line and the gap.
    y += TextAscent(*header_font_);
    write_line(texts_.header, header, y);
    y += header_font_->HeightPixels() - header_font_->AscentPixels() + look_.header_gap;
  }
  graphics.UseFont(body_font_);
  graphics.UseColor(GetColorAt(lines));
  y += graphics.WrapText({area.x + 2, y, area.width - 4, 0}, texts_.lines,
                         body_font_->LineAdvance() + look_.line_spacing, look_.justify);
  if (!texts_.footer.empty()) write_line(texts_.footer, footer, y + gap + header_font_->LineAdvance());
}

void Dialog::OnMousePress(int x, int y, MouseButton /*button*/, int clicks) {
  // The second press of a double click doesn't start a drag.
  if (clicks != 1) return;
  dragging_ = true;
  grab_ = {x, y};
  UseCursor(CursorNumber::dragging);
}

void Dialog::OnMouseDrag(int x, int y) {
  if (!dragging_) return;
  // Keeps at most overhang pixels outside: a dialog of 300 in a window of 800 may stand from -8 to
  // 508. The lower limit is applied last, so a dialog larger than the window stays at -8.
  const auto limit = [](int place, int size, int room) {
    return std::max(std::min(place, room + overhang - size), -overhang);
  };
  const Rect old = GetBounds();
  MoveTo(limit(old.x + x - grab_.x, Width(), Manager()->Width()),
         limit(old.y + y - grab_.y, Height(), Manager()->Height()));
  // At the window's edge the dialog slides under the pointer, so that it follows at once on the way back.
  grab_ = {std::clamp(x + old.x - GetBounds().x, overhang, std::max(Width() - overhang - 1, overhang)),
           std::clamp(y + old.y - GetBounds().y, overhang, std::max(Height() - overhang - 1, overhang))};
}

void Dialog::OnMouseRelease(int /*x*/, int /*y*/, MouseButton /*button*/) {
  // The cursor is put back only if a drag had set it.
  if (!std::exchange(dragging_, false)) return;
  UseCursor(CursorNumber::arrow);
}

void Dialog::OnButtonDown(int id, int /*clicks*/) {
  listener_.OnDialogButtonDown(id_, id);
}

void Dialog::OnButtonClick(int id) {
  // Stored before the call, so that the listener can already read Result.
  result_ = id;
  listener_.OnDialogButtonClick(id_, id);
}

}  // namespace Plim
