/*
 * Cuts a triangle to a rectangle in four passes, for left, right, top and bottom, each working on
 * the polygon that the one before left over. Where an edge crosses the bound, a new corner is made
 * with its place, texture place and colour mixed from both ends. A pass adds at most one corner to
 * a convex polygon, so 3 can grow to 7, the size of the array.
 */
#include "framework/raster/clip_triangle.h"

#include <algorithm>
#include <functional>

namespace Plim {
namespace {

// Never leaves the range of the two ends, however far apart they are.
float Between(float from, float to, double part) {
  // In double, because the difference of two far floats could overflow a float.
  const double value = from + (static_cast<double>(to) - from) * part;
  return static_cast<float>(std::clamp<double>(value, std::min(from, to), std::max(from, to)));
}

std::uint32_t ColorBetween(std::uint32_t from, std::uint32_t to, double part) {
  std::uint32_t color = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const int start = from >> shift & 255;
    const int end = to >> shift & 255;
    color |= static_cast<std::uint32_t>(start + (end - start) * part) << shift;
  }
  return color;
}

// Always reckoned from the outer end, so that neighbours that share an edge are cut at the same point.
template <float PolygonVertex::*axis>
PolygonVertex CutEdge(const PolygonVertex& outer, const PolygonVertex& inner, float bound) {
  // An outer end at -10, an inner one at 30 and a bound of 0 give 0.25. The divisor is never 0, as
  // the ends lie on different sides.
  const double part =
      (static_cast<double>(bound) - outer.*axis) / (static_cast<double>(inner.*axis) - outer.*axis);
  PolygonVertex cut = {Between(outer.x, inner.x, part), Between(outer.y, inner.y, part),
                       Between(outer.u, inner.u, part), Between(outer.v, inner.v, part),
                       ColorBetween(outer.color, inner.color, part)};
  // Set exactly, so that rounding can't leave the new corner beside the bound.
  cut.*axis = bound;
  return cut;
}

}  // namespace

template <float PolygonVertex::*axis, class Inside>
void ClippedTriangle::Cut(float bound, Inside inside) {
  const auto is_inside = [&](const PolygonVertex& vertex) { return inside(vertex.*axis, bound); };
  // Also true for an empty polygon, which the later passes thus leave empty.
  if (std::ranges::all_of(corners(), is_inside)) return;
  const std::array<PolygonVertex, 7> before = corners_;
  const std::size_t before_count = count_;
  count_ = 0;
  for (std::size_t i = 0; i < before_count; ++i) {
    const PolygonVertex& current = before[i];
    const PolygonVertex& next = before[i + 1 < before_count ? i + 1 : 0];
    if (is_inside(current)) corners_[count_++] = current;
    if (is_inside(current) && !is_inside(next)) corners_[count_++] = CutEdge<axis>(next, current, bound);
    if (!is_inside(current) && is_inside(next)) corners_[count_++] = CutEdge<axis>(current, next, bound);
  }
}

ClippedTriangle::ClippedTriangle(const std::array<PolygonVertex, 3>& triangle, const ClipBounds& bounds) {
  std::ranges::copy(triangle, corners_.begin());
  Cut<&PolygonVertex::x>(bounds.left, std::greater_equal<>());
  Cut<&PolygonVertex::x>(bounds.right, std::less_equal<>());
  Cut<&PolygonVertex::y>(bounds.top, std::greater_equal<>());
  Cut<&PolygonVertex::y>(bounds.bottom, std::less_equal<>());
}

}  // namespace Plim
