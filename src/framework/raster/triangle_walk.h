#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <utility>

// The one scan conversion that every triangle goes through. Positions, texels and colour channels
// are whole numbers with 16 fraction bits.
namespace Plim {

inline constexpr int fixed_one = 1 << 16;

// What changes evenly over a triangle.
enum Quantity { texel_u, texel_v, vertex_alpha, vertex_red, vertex_green, vertex_blue, quantity_count };

struct RasterVertex {
  std::int32_t x = 0;
  std::int32_t y = 0;
  std::array<std::int32_t, quantity_count> quantities = {};
};
using RasterTriangle = std::array<RasterVertex, 3>;

// The least and the greatest that a quantity may be anywhere in a triangle.
struct QuantityRange {
  std::int64_t least = 0;
  std::int64_t greatest = 0;
};

// Neighbouring pixels of one row with their quantities at the first pixel and the growth per pixel.
template <std::size_t count>
struct PixelSpan {
  int x = 0;
  int y = 0;
  int length = 0;
  std::array<std::uint32_t, count> start;
  std::array<std::uint32_t, count> step;
};

namespace walk {

__extension__ using Wide = __int128;

inline std::int64_t Ceil(std::int64_t value) {
  return (value + fixed_one - 1) >> 16;
}

inline std::int64_t Multiply(std::int64_t a, std::int64_t b) {
  return static_cast<std::int64_t>(static_cast<Wide>(a) * b >> 16);
}

// Divides by a distance that many quantities share.
class Slope {
 public:
  explicit Slope(std::int64_t distance) : reciprocal_((std::int64_t{1} << 48) / distance) {}
  std::int64_t operator()(std::int64_t difference) const {
    return static_cast<std::int64_t>(static_cast<Wide>(difference) * reciprocal_ >> 32);
  }

 private:
  std::int64_t reciprocal_;
};

// A number that changes by the same amount from row to row.
struct Running {
  std::int64_t value = 0;
  std::int64_t step = 0;

  void Advance() { value += step; }
};

inline Running EdgeFrom(const RasterVertex& upper, const RasterVertex& lower, int first_row) {
  const std::int64_t step = Slope(std::int64_t{lower.y} - upper.y)(std::int64_t{lower.x} - upper.x);
  return {upper.x + Multiply(step, std::int64_t{first_row} * fixed_one - upper.y), step};
}

// The corners of a triangle from top to bottom; those on one height keep their order.
struct SortedCorners {
  const RasterVertex* top;
  const RasterVertex* middle;
  const RasterVertex* bottom;

  explicit SortedCorners(const RasterTriangle& triangle)
      : top(&triangle[0]), middle(&triangle[1]), bottom(&triangle[2]) {
    if (top->y > middle->y) std::swap(top, middle);
    if (middle->y > bottom->y) std::swap(middle, bottom);
    if (top->y > middle->y) std::swap(top, middle);
  }
};

// Where a quantity has to start so that neither end of the span leaves its range.
inline std::int64_t KeepInRange(std::int64_t start, std::int64_t gradient, int length,
                                const QuantityRange& range) {
  const auto& [least, greatest] = range;
  const std::int64_t last = start + gradient * (length - 1);
  return std::clamp(start + std::clamp(last, least, greatest) - last, least, greatest);
}

}  // namespace walk

// Calls draw(PixelSpan) for every row of the triangle that has pixels. A pixel on the left or top edge
// belongs to the triangle, one on the right or bottom edge doesn't, so neighbours never share a pixel.
// ranges holds the quantities first, first + 1, ... that the spans carry; rounding can't take them out of it.
template <std::size_t count, class Draw>
void WalkTriangle(const RasterTriangle& triangle, Quantity first,
                  const std::array<QuantityRange, count>& ranges, Draw&& draw) {
  using namespace walk;
  const auto [top, middle, bottom] = SortedCorners(triangle);
  const int first_row = static_cast<int>(Ceil(top->y));
  const int middle_row = static_cast<int>(Ceil(middle->y));
  const int end_row = static_cast<int>(Ceil(bottom->y));
  if (first_row == end_row) return;

  Running long_edge = EdgeFrom(*top, *bottom, first_row);
  const std::int64_t to_middle = std::int64_t{middle->y} - top->y;
  const std::int64_t opposite_middle = top->x + Multiply(long_edge.step, to_middle);
  if (opposite_middle == middle->x) return;
  const bool long_edge_is_left = opposite_middle < middle->x;

  const Slope per_row(std::int64_t{bottom->y} - top->y);
  const Slope per_pixel(middle->x - opposite_middle);
  const std::int64_t into_first_row = std::int64_t{first_row} * fixed_one - top->y;
  std::array<Running, count> along_edge;
  std::array<std::int64_t, count> gradients;
  PixelSpan<count> span;
  for (std::size_t i = 0; i < count; ++i) {
    const std::int64_t start = top->quantities[first + i];
    const std::int64_t step = per_row(bottom->quantities[first + i] - start);
    along_edge[i] = {start + Multiply(step, into_first_row), step};
    gradients[i] = per_pixel(middle->quantities[first + i] - (start + Multiply(step, to_middle)));
    span.step[i] = static_cast<std::uint32_t>(gradients[i]);
  }

  // Rounding along an edge never leads out of the columns of the triangle.
  const auto [leftmost, rightmost] = std::minmax({top->x, middle->x, bottom->x});
  const std::int64_t least_x = leftmost >> 16;
  const std::int64_t end_x = Ceil(rightmost);

  const auto walk_rows = [&](int row, int end, Running short_edge) {
    for (; row < end; ++row) {
      const auto [left, right] = long_edge_is_left ? std::pair(long_edge.value, short_edge.value)
                                                   : std::pair(short_edge.value, long_edge.value);
      span.x = static_cast<int>(std::clamp(Ceil(left), least_x, end_x));
      span.y = row;
      span.length = static_cast<int>(std::clamp(Ceil(right), least_x, end_x)) - span.x;
      if (span.length > 0) {
        const std::int64_t from_edge = std::int64_t{span.x} * fixed_one - long_edge.value;
        for (std::size_t i = 0; i < count; ++i) {
          const std::int64_t start = along_edge[i].value + Multiply(gradients[i], from_edge);
          span.start[i] =
              static_cast<std::uint32_t>(KeepInRange(start, gradients[i], span.length, ranges[i]));
        }
        draw(std::as_const(span));
      }
      long_edge.Advance();
      short_edge.Advance();
      for (Running& quantity : along_edge) quantity.Advance();
    }
  };
  if (middle_row > first_row) walk_rows(first_row, middle_row, EdgeFrom(*top, *middle, first_row));
  if (end_row > middle_row) walk_rows(middle_row, end_row, EdgeFrom(*middle, *bottom, middle_row));
}

}  // namespace Plim
