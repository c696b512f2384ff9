/*
 * Redraws a picture as it is seen on a quad by working backwards: the corners of each result pixel
 * are mapped into the picture, where they form a polygon. That polygon is cut along the picture's
 * rows and columns, and the pixels are averaged by the area each piece covers. Rows of result
 * pixels share their corners, so each row of corners is computed once and the lower one is passed
 * on as the next upper one.
 */
#include "gui/play_field/objs/lay_on_quad.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <vector>

#include "logic/places/perspective.h"

namespace zarno::game::gui {
namespace {

using Point = math::Point2<double>;

struct Range {
  double from, to;
};

// A convex polygon of four corners, and what remains of it when it is cut.
class Polygon {
 public:
  explicit Polygon(const std::array<Point, 4>& corners) : count_(4) {
    std::ranges::copy(corners, corners_.begin());
  }

  template <double Point::*axis>
  Range extent() const {
    Range range{corners_[0].*axis, corners_[0].*axis};
    for (int i = 1; i < count_; ++i)
      range = {std::min(range.from, corners_[i].*axis), std::max(range.to, corners_[i].*axis)};
    return range;
  }

  template <double Point::*axis>
  Polygon between(double from, double to) const {
    // Two cuts in turn: first what lies before `from` goes, then what lies after `to`. A band that
    // misses the polygon leaves a piece of area 0.
    return beyond<axis>(from, 1).template beyond<axis>(to, -1);
  }

  // Adds up a fan of triangles from the first corner. Fewer than three corners give 0, and the
  // absolute value makes it irrelevant which way round the corners go.
  double area() const {
    double twice = 0;
    for (int i = 2; i < count_; ++i) {
      const auto a = corners_[i - 1] - corners_[0], b = corners_[i] - corners_[0];
      twice += a.x * b.y - a.y * b.x;
    }
    return std::abs(twice) / 2;
  }

 private:
  Polygon() = default;

  // Side 1 is where the axis grows.
  template <double Point::*axis>
  Polygon beyond(double border, int side) const {
    // Goes round the sides, keeps the corners on the wanted side and adds a point wherever a side
    // crosses the border. With `inside` 3 at one corner and -1 at the next, the crossing lies 3 /
    // 4 of the way between them.
    Polygon rest;
    for (int i = 0; i < count_; ++i) {
      const Point& corner = corners_[i];
      const Point& next = corners_[i + 1 < count_ ? i + 1 : 0];
      const double inside = (corner.*axis - border) * side, next_inside = (next.*axis - border) * side;
      if (inside >= 0) rest.corners_[rest.count_++] = corner;
      // Strict on both sides: a corner exactly on the border has already been kept above and must
      // not be added again as a crossing.
      if ((inside < 0 && next_inside > 0) || (inside > 0 && next_inside < 0))
        rest.corners_[rest.count_++] = corner + (next - corner) * (inside / (inside - next_inside));
    }
    return rest;
  }

  // A cut adds at most one corner to a convex polygon. mean_under() cuts a piece four times, twice
  // for its row and twice for its column, so four corners become 8 at most.
  std::array<Point, 12> corners_;
  int count_ = 0;
};

// The picture's pixels, their colours weighed by their alpha.
class WeighedPixels {
 public:
  using Sum = std::array<float, 4>;  // red, green, blue, alpha

  explicit WeighedPixels(const Plim::Image& image)
      : width_(image.PixelWidth()), height_(image.PixelHeight()) {
    const std::size_t count = static_cast<std::size_t>(width_) * height_;
    pixels_.reserve(count);
    for (const std::uint32_t pixel : std::span(image.PixelBits(), count)) {
      const float alpha = static_cast<float>(pixel >> 24);
      // Weighing by alpha keeps the colour hidden in transparent pixels out of the mean: opaque
      // red beside fully transparent green stays pure red.
      pixels_.push_back({static_cast<float>(pixel >> 16 & 255) * alpha,
                         static_cast<float>(pixel >> 8 & 255) * alpha,
                         static_cast<float>(pixel & 255) * alpha, alpha});
    }
  }

  // The mean colour under the polygon. Beside the picture everything is transparent.
  std::uint32_t mean_under(const Polygon& polygon) const {
    const auto [left, right] = clipped(polygon.extent<&Point::x>(), width_);
    const auto [top, bottom] = clipped(polygon.extent<&Point::y>(), height_);
    Sum sum{};
    // The test of left and right spares the cutting of rows when the polygon lies wholly beside
    // the picture.
    for (int y = top; y < bottom && left < right; ++y) {
      // Cutting out the row first means that each pixel in it only needs the two cuts along x.
      const Polygon row = polygon.between<&Point::y>(y, y + 1);
      for (int x = left; x < right; ++x) {
        const auto part = static_cast<float>(row.between<&Point::x>(x, x + 1).area());
        const Sum& pixel = pixels_[static_cast<std::size_t>(y) * width_ + x];
        for (int i = 0; i < 4; ++i) sum[i] += pixel[i] * part;
      }
    }
    // Divides by the whole area, parts beside the picture included, which is what softens the
    // edges: a polygon half over opaque pixels and half outside gets 127.5, rounded to 128.
    const auto alpha = static_cast<int>(std::lround(sum[3] / static_cast<float>(polygon.area())));
    // Leaves before the sums are divided by an alpha sum of 0.
    if (alpha <= 0) return 0;
    // Dividing by the alpha sum rather than the area undoes the weighing and gives back a plain
    // colour.
    const auto channel = [&](int i) { return std::min(static_cast<int>(std::lround(sum[i] / sum[3])), 255); };
    return Plim::Color(channel(0), channel(1), channel(2), std::min(alpha, 255)).PackArgb();
  }

 private:
  static std::pair<int, int> clipped(Range range, int size) {
    // From 2.3 to 4.1 this gives pixels 2 up to, but not including, 5. Clamping precedes the cast
    // because near the horizon a coordinate may be too large for an int.
    return {static_cast<int>(std::clamp(std::floor(range.from), 0.0, static_cast<double>(size))),
            static_cast<int>(std::clamp(std::ceil(range.to), 0.0, static_cast<double>(size)))};
  }

  int width_;
  int height_;
  std::vector<Sum> pixels_;
};

// Compares only the sides' directions and lengths, each to within half a pixel. Where the quad
// lies on the screen plays no part, since the result is a picture without a position.
bool is_upright(const logic::PlaceQuad& quad, const Plim::Image& image) {
  const auto near = [](float a, float b) { return std::abs(a - b) < 0.5f; };
  const auto& [top_left, top_right, bottom_right, bottom_left] = quad.corners;
  return quad.angle == 0 && near(top_left.y, top_right.y) && near(bottom_left.y, bottom_right.y) &&
         near(top_left.x, bottom_left.x) && near(top_right.x, bottom_right.x) &&
         near(top_right.x - top_left.x, static_cast<float>(image.PixelWidth())) &&
         near(bottom_left.y - top_left.y, static_cast<float>(image.PixelHeight()));
}

}  // namespace

std::shared_ptr<const Plim::MemoryImage> lay_on_quad(std::shared_ptr<const Plim::MemoryImage> image,
                                                     const logic::PlaceQuad& quad) {
  if (is_upright(quad, *image)) return image;
  const auto width = static_cast<float>(image->PixelWidth());
  const auto height = static_cast<float>(image->PixelHeight());
  const logic::Perspective perspective(
      {quad.map_point({0, 0}, width, height), quad.map_point({1, 0}, width, height),
       quad.map_point({1, 1}, width, height), quad.map_point({0, 1}, width, height)});
  const math::Rect2<float> box = quad.box();
  // The cast drops the fraction and the added pixel makes up for it: a box 10.4 wide gives 11
  // pixels.
  auto laid = std::make_shared<Plim::MemoryImage>(static_cast<int>(box.right - box.left) + 1,
                                                  static_cast<int>(box.bottom - box.top) + 1);
  const WeighedPixels pixels(*image);

  // The point of the picture under each corner of the pixels of a row; none beyond the horizon.
  struct Corner {
    Point point;
    bool is_in_front;
  };
  const auto corners_at = [&](int y) {
    std::vector<Corner> corners;
    // Runs one past the last pixel, which needs a right corner too.
    for (int x = 0; x <= laid->PixelWidth(); ++x) {
      const Point part = perspective.seen_at({box.left + x, box.top + y});
      // The perspective was built from the unit square, so `part` is a share of the picture and is
      // scaled here to its pixels.
      corners.push_back({{part.x * width, part.y * height}, perspective.is_in_front(part)});
    }
    return corners;
  };
  std::uint32_t* pixel = laid->PixelBits();
  std::vector<Corner> upper = corners_at(0);
  for (int y = 0; y < laid->PixelHeight(); ++y) {
    std::vector<Corner> lower = corners_at(y + 1);
    for (int x = 0; x < laid->PixelWidth(); ++x, ++pixel) {
      const std::array corners{upper[x], upper[x + 1], lower[x + 1], lower[x]};
      // A pixel with even one corner beyond the horizon has no proper polygon in the picture. It
      // is skipped, while the pointer still moves on with x.
      if (std::ranges::all_of(corners, &Corner::is_in_front)) {
        *pixel = pixels.mean_under(
            Polygon({corners[0].point, corners[1].point, corners[2].point, corners[3].point}));
      }
    }
    upper = std::move(lower);
  }
  laid->MarkPixelsDirty();
  return laid;
}

}  // namespace zarno::game::gui
