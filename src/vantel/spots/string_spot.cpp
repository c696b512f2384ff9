/*
 * Draws a line of text, directly when it isn't turned and otherwise from a picture of it. That
 * picture is made at the first turned drawing and kept. A new text, font or colour drops it;
 * position and angle don't, as they only matter when it is pasted.
 */
#include "vantel/spots/string_spot.h"

#include <utility>

namespace zarno::vantel {

void StringSpot::set_text(const std::u16string& text) {
  if (text == text_) return;
  text_ = text;
  measure();
}

void StringSpot::set_font(Plim::FontPtr font) {
  font_ = std::move(font);
  measure();
}

void StringSpot::set_color(const Plim::Color& color) {
  color_ = color;
  picture_.reset();
}

void StringSpot::measure() {
  // Its size and content come from the old text or font.
  picture_.reset();
  set_dimensions(font_ ? Dimensions2<int>{font_->TextWidth(text_), font_->HeightPixels()}
                       : Dimensions2<int>{});
}

void StringSpot::paint(const Plim::Graphics& graphics) const {
  if (!font_ || text_.empty()) return;
  const auto [width, height] = dimensions();
  const int x = position().x - (centered_ ? width / 2 : 0);
  Plim::Graphics pen = graphics;
  pen.UseFont(font_);
  pen.UseColor(color_);
  if (angle_ == 0) return pen.WriteText(text_, x, position().y + font_->AscentPixels());

  // Room on every side for letters that reach beyond the measured size. The paste below goes back
  // by the same margin, so the text stays in place.
  const int margin = font_->Overhang();
  if (!picture_) {
    picture_ = std::make_unique<Plim::MemoryImage>(width + 2 * margin, height + 2 * margin);
    font_->Draw(*picture_, text_, margin, margin + font_->AscentPixels(), picture_->Bounds(), color_);
  }
  graphics.PasteImageRotated(
      *picture_, static_cast<float>(x - margin), position_.y - static_cast<float>(margin), angle_,
      static_cast<float>(picture_->PixelWidth()) / 2, static_cast<float>(picture_->PixelHeight()) / 2);
}

}  // namespace zarno::vantel
