/*
 * Times turning a picture by 30 degrees onto a 1280 by 1024 frame, once by RasterizePolygon with
 * four corners and once by pixman with a transform. Both benchmarks take sizes and feature bits
 * from Cases() and put the picture's middle on the middle of the frame. They work in opposite
 * directions: Triangles computes where the corners land in the frame, Pixman where a pixel of the
 * frame lies in the picture. pixman wants colours already multiplied by alpha, so Premultiplied()
 * prepares them before the timing.
 */
#include <benchmark/benchmark.h>
#include <pixman.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <vector>

#include "framework/raster/rasterize_polygon.h"

// Pictures turned by 30 degrees onto an opaque frame, beside pixman doing the same.
namespace Plim {
namespace {

constexpr int frame_width = 1280;
constexpr int frame_height = 1024;
constexpr double angle = 30 * std::numbers::pi / 180;

// A disc with a soft rim, translucent in its lower half, on a transparent ground.
std::vector<std::uint32_t> SoftDisc(int width, int height) {
  std::vector<std::uint32_t> pixels;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const double from_center = std::hypot(2.0 * x / width - 1, 2.0 * y / height - 1);
      // The rim takes 255 / 1500 = 0.17 of the radius: at distance 0.9 the cover is about 150, and
      // from 0.83 inwards it is full. The lower half stops at 160, so even its middle has to be
      // blended.
      const int cover =
          static_cast<int>(std::clamp((1 - from_center) * 1500, 0.0, y * 2 < height ? 255.0 : 160.0));
      pixels.push_back(
          static_cast<std::uint32_t>(cover << 24 | (x & 255) << 16 | (y & 255) << 8 | ((x ^ y) & 255)));
    }
  }
  return pixels;
}

std::vector<std::uint32_t> Premultiplied(std::vector<std::uint32_t> pixels) {
  for (std::uint32_t& pixel : pixels) {
    const std::uint32_t alpha = pixel >> 24;
    std::uint32_t result = alpha << 24;
    // The result is cut, not rounded: 200 at alpha 160 gives 200 * 160 / 255 = 125. The shift
    // binds last, so the channel is back in its place after the division.
    for (int shift = 0; shift < 24; shift += 8) result |= (pixel >> shift & 255) * alpha / 255 << shift;
    pixel = result;
  }
  return pixels;
}

// Bits that are joined with | into one benchmark argument, so a new feature needs the next power
// of two.
enum Features { plain = 0, smooth = 1, tinted = 2, vertex_colors = 4, opaque = 8 };

void Triangles(benchmark::State& state) {
  const int width = static_cast<int>(state.range(0));
  const int height = static_cast<int>(state.range(1));
  const int features = static_cast<int>(state.range(2));
  const std::vector<std::uint32_t> pixels = SoftDisc(width, height);
  const bool has_alpha = (features & opaque) == 0;
  const PixelTexture texture = {pixels.data(), width, height, has_alpha, has_alpha};
  const RasterStyle style = {features & tinted ? Color(255, 255, 255, 200) : Color(255, 255, 255),
                             (features & smooth) != 0, (features & vertex_colors) != 0};
  std::array<PolygonVertex, 4> corners;
  for (int i = 0; i < 4; ++i) {
    // i counts the corners row by row: upper left, upper right, lower left, lower right. i % 2 and
    // the whole-number i / 2 are 0 or 1, so taking off .5 measures both from the picture's middle.
    const double across = (i % 2 - .5) * width;
    const double down = (i / 2 - .5) * height;
    // Turns the corner about the middle and moves it to the frame's middle. For 300 by 300, corner
    // 0 starts at (-150, -150) and lands at (640 - 129.9 + 75 - 0.5, 512 - 75 - 129.9 - 0.5),
    // about (584.6, 306.6).
    corners[i] = {
        static_cast<float>(frame_width / 2 + across * std::cos(angle) - down * std::sin(angle) - .5),
        static_cast<float>(frame_height / 2 + across * std::sin(angle) + down * std::cos(angle) - .5),
        static_cast<float>(i % 2), static_cast<float>(i / 2), 0xE0FFE0C0};
  }
  std::vector<std::uint32_t> frame(frame_width * frame_height, 0xFF336699);
  const RasterTarget target = {frame.data(), frame_width, frame_height, frame_width * 4,
                               PixelFormat::argb8888};
  for (auto _ : state) {
    RasterizePolygon(corners, &texture, style, {0, 0, frame_width, frame_height}, target);
    // Makes the compiler take the frame for read, so that it can't drop writes nothing else looks
    // at.
    benchmark::ClobberMemory();
  }
  // The 64-bit iterations() comes first, so the whole product is computed in 64 bits and doesn't
  // overflow an int.
  state.SetItemsProcessed(state.iterations() * width * height);
}

void Pixman(benchmark::State& state) {
  const int width = static_cast<int>(state.range(0));
  const int height = static_cast<int>(state.range(1));
  const int features = static_cast<int>(state.range(2));
  std::vector<std::uint32_t> pixels = Premultiplied(SoftDisc(width, height));
  std::vector<std::uint32_t> frame(frame_width * frame_height, 0xFF336699);
  pixman_image_t* source = pixman_image_create_bits(features & opaque ? PIXMAN_x8r8g8b8 : PIXMAN_a8r8g8b8,
                                                    width, height, pixels.data(), width * 4);
  pixman_image_t* target =
      pixman_image_create_bits(PIXMAN_a8r8g8b8, frame_width, frame_height, frame.data(), frame_width * 4);
  // White at alpha 200, the same tint as in Triangles, in 16-bit channels: 200 * 257 = 0xC8C8. The
  // colour is premultiplied, hence four equal values.
  pixman_color_t tint = {0xC8C8, 0xC8C8, 0xC8C8, 0xC8C8};
  pixman_image_t* mask = features & tinted ? pixman_image_create_solid_fill(&tint) : nullptr;

  // Half the size of the upright box around the turned picture. 300 by 300 gives (259.8 + 150) / 2
  // = 204.9, so left is 435, top is 307 and the area 410 by 410. At 1024 by 768 reach_y is 588.6,
  // more than half the frame, and max() keeps top at 0.
  const double reach_x = (width * std::cos(angle) + height * std::sin(angle)) / 2;
  const double reach_y = (width * std::sin(angle) + height * std::cos(angle)) / 2;
  const int left = std::max(0, static_cast<int>(frame_width / 2 - reach_x));
  const int top = std::max(0, static_cast<int>(frame_height / 2 - reach_y));
  pixman_f_transform_t to_source;
  // Leads from the frame to the picture, each step applied after those before it: the frame's
  // middle to the origin, the turn undone, the origin to the picture's middle. For 300 by 300 the
  // area's pixel (205, 205) goes to (0, 0), stays there in the turn and ends at (150, 150). In
  // another order the turn would be about another point.
  pixman_f_transform_init_translate(&to_source, left - frame_width / 2, top - frame_height / 2);
  pixman_f_transform_rotate(&to_source, nullptr, std::cos(angle), -std::sin(angle));
  pixman_f_transform_translate(&to_source, nullptr, width / 2.0, height / 2.0);
  pixman_transform_t transform;
  pixman_transform_from_pixman_f_transform(&transform, &to_source);
  pixman_image_set_transform(source, &transform);
  pixman_image_set_filter(source, features & smooth ? PIXMAN_FILTER_BILINEAR : PIXMAN_FILTER_NEAREST, nullptr,
                          0);

  for (auto _ : state) {
    pixman_image_composite32(PIXMAN_OP_OVER, source, mask, target, 0, 0, 0, 0, left, top,
                             frame_width - 2 * left, frame_height - 2 * top);
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * width * height);
  // The mask is made for tinted cases alone and is null otherwise, which pixman_image_unref
  // doesn't take.
  if (mask != nullptr) pixman_image_unref(mask);
  pixman_image_unref(source);
  pixman_image_unref(target);
}

void Cases(benchmark::internal::Benchmark* bench) {
  bench->ArgNames({"width", "height", "features"});
  // Adding 0 turns an enumerator into an int. The braced list needs a single type, and smooth |
  // tinted is an int already.
  for (const int features : {smooth + 0, smooth | tinted, plain + 0, tinted + 0, opaque + 0}) {
    bench->Args({32, 32, features})->Args({300, 300, features})->Args({1024, 768, features});
  }
}
// Vertex colours are added here alone, as the Pixman benchmark doesn't look at that bit.
BENCHMARK(Triangles)->Apply(Cases)->Args({300, 300, smooth | vertex_colors})->Args({300, 300, vertex_colors});
BENCHMARK(Pixman)->Apply(Cases);

}  // namespace
}  // namespace Plim
