/*
 * Breaks a text into lines_ and draws them from top to bottom. A new text, font or size breaks it
 * again, so painting and measuring use the stored lines. Without a font or text there are none,
 * and the measured size is (0, 0).
 */
#include "vantel/spots/text_spot.h"

#include <algorithm>
#include <utility>

#include "framework/coded_text.h"

namespace zarno::vantel {

void TextSpot::set_text(const std::u16string& text) {
  if (text == text_) return;
  text_ = text;
  break_lines(dimensions().width);
}

void TextSpot::set_font(Plim::FontPtr font) {
  font_ = std::move(font);
  break_lines(dimensions().width);
}

void TextSpot::break_lines(int width) {
  lines_.clear();
  if (!font_ || text_.empty()) return;
  const int room = width > 0 ? width : std::numeric_limits<int>::max();
  for (const std::u16string_view line : Plim::BreakLines(*font_, text_, room, false))
    lines_.push_back({std::u16string(line), font_->TextWidth(line), font_->LineAdvance()});
}

Dimensions2<int> TextSpot::text_dimensions() const {
  Dimensions2<int> size{0, 0};
  for (const Line& line : lines_) {
    size.width = std::max(size.width, line.width);
    size.height += line.height;
  }
  return size;
}

void TextSpot::fit(int width) {
  // The lines must come first, as the size is taken from them. If that changes the size,
  // on_resized() breaks the text again to the new width: after fit(200) with a widest line of 180,
  // to 180.
  break_lines(width);
  set_dimensions(text_dimensions());
}

void TextSpot::paint(const Plim::Graphics& graphics) const {
  if (!font_) return;
  Plim::Graphics pen = graphics;
  pen.UseFont(font_);
  pen.UseColor(color_);
  int y = position().y;
  std::size_t left = shown_characters_;
  for (const Line& line : lines_) {
    const int margin = center_lines_ ? (dimensions().width - line.width) / 2 : 0;
    // `left` counts down over the lines: with 7 to show, lines of 5 and 4 characters show 5 and 2,
    // and later ones nothing.
    const std::u16string_view seen = std::u16string_view(line.text).substr(0, left);
    pen.WriteText(seen, position().x + margin, y + font_->AscentPixels());
    left -= seen.size();
    y += line.height;
  }
}

std::shared_ptr<Plim::MemoryImage> text_picture(const TextSpot& text) {
  const auto [width, height] = text.text_dimensions();
  const int margin = text.font() ? text.font()->Overhang() : 0;
  auto picture = std::make_shared<Plim::MemoryImage>(width + 2 * margin, height + 2 * margin);
  // The copy can be moved to the margin while `text` stays as it is. It is also hidden if `text`
  // is, and then nothing is drawn.
  TextSpot copy = text;
  copy.set_position({margin, margin});
  copy.draw(Plim::Graphics(*picture));
  return picture;
}

}  // namespace zarno::vantel
