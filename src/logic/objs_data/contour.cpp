/*
 * Draws a glow from a picture's alpha alone. The two public functions differ in how they turn
 * alpha into a weight and distance into a fade; `draw_contour()` does the rest. It copies the
 * weights into a buffer with empty margins, looks around each pixel of the result for the nearest
 * seen one, and sets the glow's alpha by that distance.
 */
#include "logic/objs_data/contour.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <limits>
#include <vector>

#include "lib/profiler.h"

namespace zarno::game::logic {
namespace {

// How much is seen of each alpha.
using Weights = std::array<std::uint8_t, 256>;

// Larger than any reach, so a pixel that finds no seen neighbour gets no glow.
constexpr float unreached = std::numeric_limits<float>::max();

// The pixels around one, the nearest first.
struct Neighbour {
  std::ptrdiff_t offset;
  float square;  // of the distance
};

// The offsets hold only for a buffer with rows of `row_length`. They cover a disc, not a square: a
// width of 2 gives 12 neighbours.
std::vector<Neighbour> neighbours_within(int width, int row_length) {
  std::vector<Neighbour> neighbours;
  for (int y = -width; y <= width; ++y) {
    for (int x = -width; x <= width; ++x) {
      const int square = x * x + y * y;
      if (square == 0 || square > width * width) continue;
      neighbours.push_back({static_cast<std::ptrdiff_t>(y) * row_length + x, static_cast<float>(square)});
    }
  }
  // The search in `draw_contour()` stops early and relies on this order.
  std::ranges::sort(neighbours, {}, &Neighbour::square);
  return neighbours;
}

// `fade` tells from the distance how far the way out has come: 0 at the picture's edge, 1 at the width.
template <class Fade>
std::shared_ptr<Plim::MemoryImage> draw_contour(const Plim::Image& image, const ContourStyle& style,
                                                const Weights& weights, Fade fade) {
  const ProfileTimeMeasure measure("create_contour()");
  // One width is for the glow, the other for looking beyond it. At a width of 4 the buffer has 8
  // more pixels on each side, the result 4.
  const int margin = 2 * style.width;  // every pixel of the result has all its neighbours
  const int row_length = image.PixelWidth() + 2 * margin;
  std::vector<std::uint8_t> seen(static_cast<std::size_t>(row_length) * (image.PixelHeight() + 2 * margin));
  const std::uint32_t* source = image.PixelBits();
  for (int y = 0; y < image.PixelHeight(); ++y) {
    std::uint8_t* row = seen.data() + static_cast<std::size_t>(row_length) * (y + margin) + margin;
    // The top byte of a pixel is its alpha.
    for (int x = 0; x < image.PixelWidth(); ++x) *row++ = weights[*source++ >> 24];
  }

  std::array<float, 256> stretch{};  // of the squares, by weight
  for (int weight = 1; weight < 256; ++weight) {
    // Weak pixels count as farther away: a weight of 128 multiplies the square by about 3.97,
    // which nearly doubles the distance. Weight 0 has no entry, as the search skips it.
    stretch[weight] = (255.0f / weight) * (255.0f / weight);
  }

  const std::vector<Neighbour> neighbours = neighbours_within(style.width, row_length);
  const auto [low_alpha, high_alpha] = std::minmax(style.edge_alpha, style.outer_alpha);
  const auto farthest = static_cast<float>(style.width * style.width);
  auto contour =
      std::make_shared<Plim::MemoryImage>(image.PixelWidth() + margin, image.PixelHeight() + margin);
  std::uint32_t* target = contour->PixelBits();
  for (int y = 0; y < contour->PixelHeight(); ++y) {
    const std::uint8_t* pixel =
        seen.data() + static_cast<std::size_t>(row_length) * (y + style.width) + style.width;
    for (int x = 0; x < contour->PixelWidth(); ++x, ++pixel, ++target) {
      // A glow beneath a fully seen pixel would be hidden.
      if (*pixel == 255) continue;
      float nearest = unreached;
      for (const auto& [offset, square] : neighbours) {
        // Stretching never makes a square smaller, so no later neighbour can beat the nearest one
        // found.
        if (square >= nearest) break;
        if (const int weight = pixel[offset]) nearest = std::min(nearest, square * stretch[weight]);
      }
      // Both are squares. At a width of 4 the limit is 16: a pixel of weight 128 reaches 2 pixels
      // far (15.9), but not 3 (35.7).
      if (nearest > farthest) continue;
      // From 255 to 0 with a fade of 0.5 this is 127.5. It is then scaled by what the pixel itself
      // leaves uncovered, and cut to 127 where nothing is seen.
      const float alpha =
          std::clamp(style.edge_alpha + fade(std::sqrt(nearest)) * (style.outer_alpha - style.edge_alpha),
                     static_cast<float>(low_alpha), static_cast<float>(high_alpha));
      *target = Plim::Color(style.color.red, style.color.green, style.color.blue,
                            static_cast<int>(alpha * static_cast<float>(255 - *pixel) / 255))
                    .PackArgb();
    }
  }
  contour->MarkPixelsDirty();
  return contour;
}

}  // namespace

std::shared_ptr<Plim::MemoryImage> create_contour(const Plim::Image& image, const ContourStyle& style,
                                                  float visible_alpha) {
  Weights weights;
  for (int alpha = 0; alpha < 256; ++alpha) {
    // The cap keeps opaque pixels seen even if the limit is above 255.
    weights[alpha] = static_cast<float>(alpha) >= std::min(visible_alpha, 255.0f) ? 255 : 0;
  }
  // The nearest pixels are at distance 1, so at a width of 4 the fade starts at 0.25, not at 0.
  return draw_contour(image, style, weights, [&](float distance) { return distance / style.width; });
}

std::shared_ptr<Plim::MemoryImage> create_weighted_contour(const Plim::Image& image,
                                                           const ContourStyle& style) {
  Weights weights;
  for (int alpha = 0; alpha < 256; ++alpha) weights[alpha] = static_cast<std::uint8_t>(alpha);
  return draw_contour(image, style, weights, [&](float distance) {
    // Here distance 1 gives 0, so next to an opaque pixel the glow has the full `edge_alpha`. A
    // width of 1 would divide by zero.
    return style.width > 1 ? (distance - 1) / (style.width - 1) : 0.0f;
  });
}

}  // namespace zarno::game::logic
