/*
 * Draws a stretched frame around some content and keeps the finished picture until a flip or a new
 * size drops it. The frame is put together unflipped and then mirrored as a whole, while the
 * padding swaps its sides so that the content moves along with it. TextTooltip works the other way
 * round from a fixed box: its size follows from the text and the padding.
 */
#include "vantel/controls/tooltip.h"

#include <array>
#include <utility>

#include "framework/developer/mod_value.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {
namespace {

// A side that the skin leaves out keeps the fallback's value.
Margins read_margins(const std::string& path, const Margins& fallback) {
  const auto side = [&](const char* name, int otherwise) {
    return skin().int_number_or(path, name, otherwise);
  };
  return {side("left", fallback.left), side("top", fallback.top), side("right", fallback.right),
          side("bottom", fallback.bottom)};
}

// The corners stay as they are, the rest is stretched to fill the room.
void draw_frame(Plim::MemoryImage& target, const Plim::Image& frame, const Margins& border) {
  // The four edges of three pieces along one axis: a size of 100 with borders of 10 and 20 gives
  // 0, 10, 80 and 100, so the middle piece is 70 long.
  const auto cut = [](int size, int first, int last) { return std::array{0, first, size - last, size}; };
  const auto from_x = cut(frame.PixelWidth(), border.left, border.right);
  const auto from_y = cut(frame.PixelHeight(), border.top, border.bottom);
  const auto to_x = cut(target.PixelWidth(), border.left, border.right);
  const auto to_y = cut(target.PixelHeight(), border.top, border.bottom);
  const Plim::Graphics graphics(target);
  for (std::size_t row = 0; row < 3; ++row) {
    for (std::size_t column = 0; column < 3; ++column) {
      const auto piece = [&](const auto& x, const auto& y) {
        return Plim::Rect{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      };
      const Plim::Rect from = piece(from_x, from_y);
      const Plim::Rect to = piece(to_x, to_y);
      // A border of 0 leaves pieces without width or height, which are passed over.
      if (!from.IsEmpty() && !to.IsEmpty()) graphics.PasteImagePartStretched(frame, to, from);
    }
  }
}

}  // namespace

// The padding falls back on the border, so border_ must stay declared before padding_: members are
// initialised in that order.
Tooltip::Tooltip(const std::string& skin_path)
    : Control(skin_path),
      frame_(skin().node_image(skin_path + "/frame")),
      border_(read_margins(skin_path + "/border", {})),
      padding_(read_margins(skin_path + "/padding", border_)) {}

void Tooltip::flip_horizontally() {
  flipped_horizontally_ = !flipped_horizontally_;
  // The border isn't swapped, because the frame is cut up before it is mirrored.
  std::swap(padding_.left, padding_.right);
  turn();
}

void Tooltip::flip_vertically() {
  flipped_vertically_ = !flipped_vertically_;
  std::swap(padding_.top, padding_.bottom);
  turn();
}

void Tooltip::turn() {
  // A flip can leave the size as it was, so the old picture is dropped here and not left to
  // on_resized.
  picture_.reset();
  update_widget();
  relayout();
}

void Tooltip::draw(Plim::Graphics& graphics) {
  if (!frame_) return;
  if (!picture_) {
    picture_ = std::make_unique<Plim::MemoryImage>(dimensions().width, dimensions().height);
    draw_frame(*picture_, *frame_, border_);
    picture_->Mirror(flipped_horizontally_, flipped_vertically_);
  }
  graphics.PasteImage(*picture_, 0, 0);
}

TextTooltip::TextTooltip(const std::string& skin_path, std::u16string text)
    : Tooltip(skin_path), text_(*this) {
  text_.set_font(skin().text_font(skin_path + "/font"));
  text_.set_color(skin().color(skin_path + "/text"));
  text_.set_text(std::move(text));
  const int third_of_the_window = M(341);
  text_.fit(skin().int_number_or(skin_path + "/text", "width", third_of_the_window));
  relayout();
}

void TextTooltip::set_text_width(int width) {
  text_.fit(width);
  relayout();
}

void TextTooltip::relayout() {
  const auto [width, height] = text_.dimensions();
  text_.set_position({padding().left, padding().top});
  // A text of 200 by 40 with a padding of 10 on each side makes a box of 220 by 60.
  set_dimensions({padding().left + width + padding().right, padding().top + height + padding().bottom});
}

}  // namespace zarno::vantel
