/*
 * Cuts a picture into puzzle pieces along the coloured areas of a mask, and moves a piece from the
 * player's hand to its home. cut_pieces() makes the pieces, each with the place where it belongs.
 * A piece follows the cursor between grab() and let_go(); dropped near enough, it is attached, and
 * update() raises its progress to 1. Meanwhile its position stays where it was dropped, and draw()
 * works out the place in between.
 */
#include "gui/mini_games/puzzle/piece.h"

#include <algorithm>
#include <utility>

namespace zarno::puzzle {

// A fixed piece starts at home, with its way already done.
Piece::Piece(std::unique_ptr<Plim::MemoryImage> picture, Point2<int> home, bool fixed)
    : picture_(std::move(picture)),
      home_(home),
      position_(home),
      attaching_(fixed),
      progress_(fixed ? 1.0f : 0.0f) {}

bool Piece::is_under(Point2<int> point) const {
  static constexpr std::uint32_t least_alpha = 10;
  const auto [x, y] = point - position_;
  const int width = picture_->PixelWidth();
  if (x < 0 || y < 0 || x >= width || y >= picture_->PixelHeight()) return false;
  // The top byte is alpha. Pixels fainter than 10 of 255 don't count, so the transparent parts of
  // the picture's box can't be grabbed.
  return std::as_const(*picture_).PixelBits()[y * width + x] >> 24 >= least_alpha;
}

bool Piece::is_within(unsigned distance) const {
  const auto [x, y] = home_ - position_;
  // 64 bits keep the squares from overflowing. The border counts: 3 across and 4 down is 25, which
  // is within a distance of 5.
  const auto square = [](std::int64_t number) { return number * number; };
  return square(x) + square(y) <= square(distance);
}

void Piece::grab(Point2<int> cursor) {
  dragging_ = true;
  // Keeps the piece from jumping to the cursor: at 100 and grabbed at 110 it stores -10, and the
  // cursor at 150 puts it at 140.
  grab_offset_ = position_ - cursor;
}

bool Piece::let_go(unsigned attach_distance, const Pace& pace) {
  dragging_ = false;
  if (!is_within(attach_distance)) return false;
  attaching_ = true;
  speed_ = pace.initial_speed;
  return true;
}

void Piece::update(float dt, Point2<int> cursor, const Pace& pace) {
  if (dragging_) position_ = cursor + grab_offset_;
  if (!attaching_ || placed()) return;
  // Progress is a share of the way, so near and far pieces take equally long. With speed 1,
  // acceleration 2 and a dt of 0.1, speed becomes 1.2 and progress gains 0.12.
  speed_ += dt * pace.acceleration;
  progress_ = std::min(progress_ + dt * speed_, 1.0f);
}

// The shadow closes in under a piece that settles.
void Piece::draw(const Plim::Graphics& graphics, Vector2<int> shadow_shift, unsigned shadow_alpha) const {
  const auto way = home_ - position_;
  const float x = static_cast<float>(position_.x) + progress_ * static_cast<float>(way.x);
  const float y = static_cast<float>(position_.y) + progress_ * static_cast<float>(way.y);
  Plim::Graphics shadow = graphics;
  shadow.UseColor({0, 0, 0, static_cast<int>(std::min(shadow_alpha, 255u))});
  shadow.UseImageTint(true);
  // Half way home, a shift of 8 has shrunk to 4; at home the shadow lies exactly under the piece.
  shadow.PasteImageAt(*picture_, x + (1 - progress_) * static_cast<float>(shadow_shift.x),
                      y + (1 - progress_) * static_cast<float>(shadow_shift.y));
  graphics.PasteImageAt(*picture_, x, y);
}

namespace {

constexpr std::uint32_t black = 0xFF000000;

// A colour that is fully transparent counts as solid.
std::uint32_t color_of(std::uint32_t pixel) {
  // A pixel of 0 thus becomes black, and cut_pieces() makes its area a fixed piece.
  return pixel >> 24 ? pixel : pixel | black;
}

struct Area {
  std::uint32_t color;
  std::vector<Point2<int>> pixels;
  math::Rect2<int> box;
};

// Takes a colour's connected area out of those that are left.
Area take_area(const Plim::Image& mask, Point2<int> start, std::vector<bool>& taken) {
  const int width = mask.PixelWidth();
  const auto index = [width](Point2<int> pixel) {
    return static_cast<std::size_t>(pixel.y) * static_cast<std::size_t>(width) +
           static_cast<std::size_t>(pixel.x);
  };
  const auto color_at = [&](Point2<int> pixel) { return color_of(mask.PixelBits()[index(pixel)]); };
  Area area{color_at(start), {start}, {start.x, start.y, start.x + 1, start.y + 1}};
  taken[index(start)] = true;
  // The list is result and queue at once. It grows while the loop runs, so the loop goes by index;
  // iterators could become invalid.
  for (std::size_t i = 0; i < area.pixels.size(); ++i) {
    const auto [x, y] = area.pixels[i];
    area.box = {std::min(area.box.left, x), std::min(area.box.top, y), std::max(area.box.right, x + 1),
                std::max(area.box.bottom, y + 1)};
    // Diagonal neighbours don't connect: areas that touch only at a corner become separate pieces.
    for (const Point2<int> next : {Point2{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}}) {
      if (!mask.Bounds().Contains(next.x, next.y) || taken[index(next)]) continue;
      if (color_at(next) != area.color) continue;
      // Marked when it is queued, not when it is visited, or a pixel could enter the list twice.
      taken[index(next)] = true;
      area.pixels.push_back(next);
    }
  }
  return area;
}

std::unique_ptr<Plim::MemoryImage> cut_out(const Plim::Image& picture, const Area& area) {
  const auto [width, height] = area.box.dimensions();
  auto piece = std::make_unique<Plim::MemoryImage>(width, height);
  for (const auto [x, y] : area.pixels) {
    // The mask's coordinates are used for the picture as they are, so the picture must be at least
    // as large as the mask.
    piece->PixelBits()[(y - area.box.top) * width + x - area.box.left] =
        picture.PixelBits()[y * picture.PixelWidth() + x];
  }
  piece->MarkPixelsDirty();
  return piece;
}

}  // namespace

std::vector<Piece> cut_pieces(const Plim::Image& picture, const Plim::Image& mask, Point2<int> corner) {
  const int width = mask.PixelWidth(), height = mask.PixelHeight();
  std::vector<bool> taken(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
  std::vector<Piece> pieces;
  // Each pixel of the mask ends up in exactly one piece. The scan goes column by column, so the
  // pieces come in the order of their leftmost columns.
  for (int x = 0; x < width; ++x) {
    for (int y = 0; y < height; ++y) {
      if (taken[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)])
        continue;
      const Area area = take_area(mask, {x, y}, taken);
      pieces.emplace_back(cut_out(picture, area), corner + Vector2<int>{area.box.left, area.box.top},
                          area.color == black);
    }
  }
  return pieces;
}

}  // namespace zarno::puzzle
