#include "gui/effects/brush_stroke.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <utility>

namespace zarno::game::gui {
namespace {

using math::Point2;

template <class Number>
constexpr int sign(Number value) {
  return (value > 0) - (value < 0);
}

// The next whole number farther from 0.
int outwards(float value) {
  return static_cast<int>(value) + sign(value);
}

// The part of the band that a row of it covers, before it is cut to the picture.
class BandShape {
 public:
  BandShape(Point2<int> from, Point2<int> to, float radius)
      : top_(from.y <= to.y ? from : to),
        bottom_(from.y <= to.y ? to : from),
        left_(std::min(from.x, to.x)),
        right_(std::max(from.x, to.x)) {
    const auto down = static_cast<float>(bottom_.y - top_.y);
    const auto across = static_cast<float>(right_ - left_);
    if (down == 0) {
      margin_ = static_cast<int>(radius) + 1;
      left_ -= margin_;
      right_ += margin_;
      return;
    }
    const float length = std::hypot(down, across);
    const float reach = radius * (down + across) / length;
    margin_ = static_cast<int>(reach) + 1;
    const int slant = across == 0 ? 1 : sign(top_.x - bottom_.x);
    const int lean = across == 0 ? -1 : slant * sign(across - down);
    breadth_ = outwards(length * radius / down * static_cast<float>(slant));
    // Rounding takes it a little below 0 where the stroke runs diagonally.
    const float shift = std::sqrt(std::max(2 * radius * radius - reach * reach, 0.0f));
    start_ = top_.x + outwards(shift * static_cast<float>(lean));
    left_ -= std::abs(breadth_);
    right_ += std::abs(breadth_);
  }

  int first_row() const { return top_.y - margin_; }
  int last_row() const { return bottom_.y + margin_; }

  std::pair<std::int64_t, std::int64_t> row(int y) const {
    if (breadth_ == 0) return {left_, right_};
    const std::int64_t way = std::int64_t{y - first_row()} * (bottom_.x - top_.x) / (bottom_.y - top_.y);
    const std::int64_t one_side = start_ + way + sign(way);
    const std::int64_t other_side = one_side + 2 * breadth_;
    return {std::max<std::int64_t>(left_, std::min(one_side, other_side)),
            std::min<std::int64_t>(right_, std::max(one_side, other_side))};
  }

 private:
  Point2<int> top_, bottom_;
  int left_, right_;
  int margin_ = 0;
  int breadth_ = 0;  // 0: the band is a rectangle
  int start_ = 0;
};

}  // namespace

std::vector<StrokeRow> stroke_band(Point2<int> from, Point2<int> to, float radius,
                                   math::Dimensions2<int> picture) {
  const BandShape shape(from, to, radius);
  std::vector<StrokeRow> rows;
  const int last = std::min(shape.last_row(), picture.height - 1);
  for (int y = std::max(shape.first_row(), 0); y <= last; ++y) {
    const auto [left, right] = shape.row(y);
    const StrokeRow row{y, static_cast<int>(std::clamp<std::int64_t>(left, 0, picture.width)),
                        static_cast<int>(std::clamp<std::int64_t>(right, -1, picture.width - 1))};
    if (row.left <= row.right) rows.push_back(row);
  }
  return rows;
}

float distance_to_line(Point2<int> point, Point2<int> from, Point2<int> to) {
  const auto difference = [](Point2<int> a, Point2<int> b) {
    return math::Vector2<float>{static_cast<float>(a.x) - static_cast<float>(b.x),
                                static_cast<float>(a.y) - static_cast<float>(b.y)};
  };
  const math::Vector2<float> line = difference(to, from);
  const math::Vector2<float> offset = difference(point, from);
  const float along = line.x * offset.x + line.y * offset.y;
  const float square = line.x * line.x + line.y * line.y;
  if (along <= 0) return std::hypot(offset.x, offset.y);
  if (along >= square) {
    const math::Vector2<float> beyond = difference(point, to);
    return std::hypot(beyond.x, beyond.y);
  }
  return std::abs(line.y * offset.x - line.x * offset.y) / std::sqrt(square);
}

}  // namespace zarno::game::gui
