#pragma once

#include <array>
#include <span>

#include "framework/raster/rasterize_polygon.h"

namespace Plim {

// The area that triangles are cut to; all four bounds belong to it.
struct ClipBounds {
  float left = 0;
  float top = 0;
  float right = 0;
  float bottom = 0;
};

// What is left of a triangle inside the bounds: nothing, or a convex polygon of 3 to 7 corners.
class ClippedTriangle {
 public:
  ClippedTriangle(const std::array<PolygonVertex, 3>& triangle, const ClipBounds& bounds);

  std::span<const PolygonVertex> corners() const { return {corners_.data(), count_}; }

 private:
  template <float PolygonVertex::*axis, class Inside>
  void Cut(float bound, Inside inside);

  std::array<PolygonVertex, 7> corners_;
  std::size_t count_ = 3;
};

}  // namespace Plim
