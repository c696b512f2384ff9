/*
 * Turns the visible pixels of a picture into closed paths around each connected shape, and
 * measures distances along such a path. The tracer first marks which pixels are visible, then
 * scans row by row. The first unvisited pixel it meets starts a walk around the edge, after which
 * the whole shape is struck off so that it isn't traced again. Shapes that touch only at a corner
 * count as one.
 */
#include "logic/objs_data/outlines.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <utility>

namespace zarno::game::logic {
namespace {

using Pixel = math::Point2<int>;

// Clockwise from the one above.
constexpr math::Vector2<int> steps[] = {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}};

float distance(Pixel from, Pixel to) {
  return std::hypot(static_cast<float>(to.x - from.x), static_cast<float>(to.y - from.y));
}

class Tracer {
 public:
  Tracer(const Plim::Image& image, float visible_alpha)
      : width_(image.PixelWidth()), height_(image.PixelHeight()) {
    const std::uint32_t* pixel = image.PixelBits();
    // The cap lets fully opaque pixels count as seen whatever limit is asked for.
    const float limit = std::min(visible_alpha, 255.0f);
    for (int i = 0; i < width_ * height_; ++i) seen_.push_back(static_cast<float>(*pixel++ >> 24) >= limit);
    new_ = seen_;
  }

  std::vector<Outline> trace() {
    std::vector<Outline> outlines;
    for (int y = 0; y < height_; ++y) {
      for (int x = 0; x < width_; ++x) {
        if (!new_[index({x, y})]) continue;
        outlines.emplace_back(walk_around({x, y}));
        // Strikes off the inside as well as the edge; otherwise the scan would start again at the
        // next pixel of the same shape.
        forget_thing_at({x, y});
      }
    }
    return outlines;
  }

 private:
  std::size_t index(Pixel pixel) const { return static_cast<std::size_t>(pixel.y) * width_ + pixel.x; }
  bool has(const std::vector<bool>& pixels, Pixel pixel) const {
    // Everything beyond the picture's border counts as not seen, so shapes cut off by the border
    // get a closed path, too.
    return pixel.x >= 0 && pixel.x < width_ && pixel.y >= 0 && pixel.y < height_ && pixels[index(pixel)];
  }

  // Keeps what isn't seen on the left hand. The way may cross its first pixel; it ends where it would repeat
  // its first step.
  std::vector<Pixel> walk_around(Pixel first) const {
    std::vector<Pixel> way = {first};
    for (int start = 0;;) {
      int direction = start;
      while (!has(seen_, way.back() + steps[direction])) {
        direction = (direction + 1) % 8;
        // A full turn without a neighbour happens only for a single pixel, whose path is that one
        // point.
        if (direction == start) return way;
      }
      const Pixel next = way.back() + steps[direction];
      // The size is tested first because way[1] doesn't exist at the start. Two pixels A and B
      // give A, B, A; the next step would be B again, so the last A is dropped and A, B remains.
      if (way.size() > 2 && way.back() == first && next == way[1]) {
        way.pop_back();
        return way;
      }
      way.push_back(next);
      // The way back is direction + 4, and the search starts one further clockwise. After a step
      // to the right (2) it starts at 7, up and left, and tries the pixel it came from (6) last.
      start = (direction + 5) % 8;
    }
  }

  void forget_thing_at(Pixel first) {
    std::vector<Pixel> found = {first};
    new_[index(first)] = false;
    while (!found.empty()) {
      const Pixel pixel = found.back();
      found.pop_back();
      for (const auto step : steps) {
        if (!has(new_, pixel + step)) continue;
        // Marked when it is put on the stack, not when taken off, so no pixel is put there twice.
        new_[index(pixel + step)] = false;
        found.push_back(pixel + step);
      }
    }
  }

  int width_;
  int height_;
  std::vector<bool> seen_;
  std::vector<bool> new_;  // seen, but not yet traced
};

}  // namespace

float Outline::length() const {
  float length = 0;
  for (std::size_t i = 1; i < points_.size(); ++i) length += distance(points_[i - 1], points_[i]);
  return length;
}

math::Point2<float> Outline::point_at(float wanted) const {
  const auto to_float = [](Pixel pixel) {
    return math::Point2<float>{static_cast<float>(pixel.x), static_cast<float>(pixel.y)};
  };
  for (std::size_t i = 1; i < points_.size(); ++i) {
    const float step = distance(points_[i - 1], points_[i]);
    if (wanted <= step) {
      const math::Point2<float> from = to_float(points_[i - 1]);
      // With points (0, 0), (1, 0), (2, 1) and a distance of 1.5, the first step uses up 1, and
      // 0.5 of the second step's 1.41 leads to about (1.35, 0.35).
      return from + (to_float(points_[i]) - from) * (wanted / step);
    }
    wanted -= step;
  }
  return to_float(points_.back());
}

std::vector<Outline> trace_outlines(const Plim::Image& image, float visible_alpha) {
  return Tracer(image, visible_alpha).trace();
}

}  // namespace zarno::game::logic
