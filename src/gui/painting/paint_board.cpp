/*
 * Keeps a picture and paints strokes into it under a mask. Paint gathers in a separate layer and
 * is laid on the picture when the stroke ends; an eraser changes the picture itself and uses the
 * layer as a record of how it was. A stroke runs from start_stroke() through calls of stroke() to
 * finish_stroke(), and painting_ tells whether one is open.
 */
#include "gui/painting/paint_board.h"

#include <algorithm>
#include <cstdint>

#include "gui/effects/brush_stroke.h"

namespace zarno::game::gui {
namespace {

constexpr std::uint32_t color_bits = 0xFFFFFF;

// The three channels add up to 765 at most: a grey of 100 each gives 300 and is still dark, 101
// gives 303 and is light.
bool is_light(std::uint32_t pixel) {
  return (pixel >> 16 & 0xFF) + (pixel >> 8 & 0xFF) + (pixel & 0xFF) > 300;
}

}  // namespace

PaintBoard::PaintBoard(math::Dimensions2<int> size, const Plim::Image* mask)
    : size_(size),
      mask_(static_cast<std::size_t>(size.width) * size.height),
      picture_(size.width, size.height),
      layer_(size.width, size.height) {
  if (!mask) return;
  // Where the mask is smaller than the board, the rest stays false and takes no paint.
  for (int y = 0; y < std::min(size.height, mask->PixelHeight()); ++y) {
    for (int x = 0; x < std::min(size.width, mask->PixelWidth()); ++x) {
      mask_[static_cast<std::size_t>(y) * size.width + x] =
          is_light(mask->PixelBits()[static_cast<std::ptrdiff_t>(y) * mask->PixelWidth() + x]);
    }
  }
}

bool PaintBoard::is_paintable(math::Point2<int> point) const {
  return point.x >= 0 && point.y >= 0 && point.x < size_.width && point.y < size_.height &&
         mask_[static_cast<std::size_t>(point.y) * size_.width + point.x];
}

void PaintBoard::start_stroke(const BrushParams& brush, const std::optional<Plim::Color>& color) {
  if (painting_) finish_stroke();
  painting_ = true;
  brush_ = brush;
  color_ = color;
  if (!color) layer_ = picture_;
}

void PaintBoard::stroke(math::Point2<int> from, math::Point2<int> to) {
  if (!painting_) return;
  std::uint32_t* const layer = layer_.PixelBits();
  std::uint32_t* const picture = picture_.PixelBits();
  if (color_) {
    const std::uint32_t color = color_->PackArgb() & color_bits;
    paint_stroke(brush_, from, to, size_, [&](std::size_t place, std::uint32_t alpha) {
      // The stronger alpha wins instead of adding up: 80 over 200 leaves 200.
      if (mask_[place]) layer[place] = color | std::max(alpha, layer[place] >> 24) << 24;
    });
    layer_.MarkPixelsDirty();
  } else {
    paint_stroke(brush_, from, to, size_, [&](std::size_t place, std::uint32_t alpha) {
      const std::uint32_t before = layer[place] >> 24;
      // Counted from the alpha before the stroke: 200 erased by 50 leaves 150, and a second pass
      // gives 150 again. The inner min keeps the unsigned difference from wrapping when alpha is
      // greater than before.
      const std::uint32_t left = std::min(picture[place] >> 24, before - std::min(before, alpha));
      if (mask_[place]) picture[place] = (picture[place] & color_bits) | left << 24;
    });
    picture_.MarkPixelsDirty();
  }
}

void PaintBoard::finish_stroke() {
  if (painting_ && color_) picture_.CopyAt(layer_, 0, 0, layer_.Bounds());
  painting_ = false;
  // The next coat must start from an empty layer, also when an eraser has left its copy there.
  layer_.EraseAll();
}

void PaintBoard::clear() {
  picture_.EraseAll();
  layer_.EraseAll();
}

bool PaintBoard::set_picture(const Plim::MemoryImage& picture) {
  if (picture.Bounds() != picture_.Bounds()) return false;
  clear();
  picture_ = picture;
  return true;
}

void PaintBoard::draw(const Plim::Graphics& graphics, math::Point2<int> position) const {
  graphics.PasteImage(picture_, position.x, position.y);
  if (painting_ && color_) graphics.PasteImage(layer_, position.x, position.y);
}

}  // namespace zarno::game::gui
