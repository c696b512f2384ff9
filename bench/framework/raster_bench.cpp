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

constexpr int kFrameWidth = 1280;
constexpr int kFrameHeight = 1024;
constexpr double kAngle = 30 * std::numbers::pi / 180;

// A disc with a soft rim, translucent in its lower half, on a transparent ground.
std::vector<std::uint32_t> SoftDisc(int width, int height) {
  std::vector<std::uint32_t> pixels;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const double from_center = std::hypot(2.0 * x / width - 1, 2.0 * y / height - 1);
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
    for (int shift = 0; shift < 24; shift += 8) result |= (pixel >> shift & 255) * alpha / 255 << shift;
    pixel = result;
  }
  return pixels;
}

enum Features { kPlain = 0, kSmooth = 1, kTinted = 2, kVertexColors = 4, kOpaque = 8 };

void Triangles(benchmark::State& state) {
  const int width = static_cast<int>(state.range(0));
  const int height = static_cast<int>(state.range(1));
  const int features = static_cast<int>(state.range(2));
  const std::vector<std::uint32_t> pixels = SoftDisc(width, height);
  const bool has_alpha = (features & kOpaque) == 0;
  const PixelTexture texture = {pixels.data(), width, height, has_alpha, has_alpha};
  const RasterStyle style = {features & kTinted ? Color(255, 255, 255, 200) : Color(255, 255, 255),
                             (features & kSmooth) != 0, (features & kVertexColors) != 0};
  std::array<PolygonVertex, 4> corners;
  for (int i = 0; i < 4; ++i) {
    const double across = (i % 2 - .5) * width;
    const double down = (i / 2 - .5) * height;
    corners[i] = {
        static_cast<float>(kFrameWidth / 2 + across * std::cos(kAngle) - down * std::sin(kAngle) - .5),
        static_cast<float>(kFrameHeight / 2 + across * std::sin(kAngle) + down * std::cos(kAngle) - .5),
        static_cast<float>(i % 2), static_cast<float>(i / 2), 0xE0FFE0C0};
  }
  std::vector<std::uint32_t> frame(kFrameWidth * kFrameHeight, 0xFF336699);
  const RasterTarget target = {frame.data(), kFrameWidth, kFrameHeight, kFrameWidth * 4,
                               PixelFormat::Argb8888};
  for (auto _ : state) {
    RasterizePolygon(corners, &texture, style, {0, 0, kFrameWidth, kFrameHeight}, target);
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * width * height);
}

void Pixman(benchmark::State& state) {
  const int width = static_cast<int>(state.range(0));
  const int height = static_cast<int>(state.range(1));
  const int features = static_cast<int>(state.range(2));
  std::vector<std::uint32_t> pixels = Premultiplied(SoftDisc(width, height));
  std::vector<std::uint32_t> frame(kFrameWidth * kFrameHeight, 0xFF336699);
  pixman_image_t* source = pixman_image_create_bits(features & kOpaque ? PIXMAN_x8r8g8b8 : PIXMAN_a8r8g8b8,
                                                    width, height, pixels.data(), width * 4);
  pixman_image_t* target =
      pixman_image_create_bits(PIXMAN_a8r8g8b8, kFrameWidth, kFrameHeight, frame.data(), kFrameWidth * 4);
  pixman_color_t tint = {0xC8C8, 0xC8C8, 0xC8C8, 0xC8C8};
  pixman_image_t* mask = features & kTinted ? pixman_image_create_solid_fill(&tint) : nullptr;

  const double reach_x = (width * std::cos(kAngle) + height * std::sin(kAngle)) / 2;
  const double reach_y = (width * std::sin(kAngle) + height * std::cos(kAngle)) / 2;
  const int left = std::max(0, static_cast<int>(kFrameWidth / 2 - reach_x));
  const int top = std::max(0, static_cast<int>(kFrameHeight / 2 - reach_y));
  pixman_f_transform_t to_source;
  pixman_f_transform_init_translate(&to_source, left - kFrameWidth / 2, top - kFrameHeight / 2);
  pixman_f_transform_rotate(&to_source, nullptr, std::cos(kAngle), -std::sin(kAngle));
  pixman_f_transform_translate(&to_source, nullptr, width / 2.0, height / 2.0);
  pixman_transform_t transform;
  pixman_transform_from_pixman_f_transform(&transform, &to_source);
  pixman_image_set_transform(source, &transform);
  pixman_image_set_filter(source, features & kSmooth ? PIXMAN_FILTER_BILINEAR : PIXMAN_FILTER_NEAREST,
                          nullptr, 0);

  for (auto _ : state) {
    pixman_image_composite32(PIXMAN_OP_OVER, source, mask, target, 0, 0, 0, 0, left, top,
                             kFrameWidth - 2 * left, kFrameHeight - 2 * top);
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * width * height);
  if (mask != nullptr) pixman_image_unref(mask);
  pixman_image_unref(source);
  pixman_image_unref(target);
}

void Cases(benchmark::internal::Benchmark* bench) {
  bench->ArgNames({"width", "height", "features"});
  for (const int features : {kSmooth + 0, kSmooth | kTinted, kPlain + 0, kTinted + 0, kOpaque + 0}) {
    bench->Args({32, 32, features})->Args({300, 300, features})->Args({1024, 768, features});
  }
}
BENCHMARK(Triangles)
    ->Apply(Cases)
    ->Args({300, 300, kSmooth | kVertexColors})
    ->Args({300, 300, kVertexColors});
BENCHMARK(Pixman)->Apply(Cases);

}  // namespace
}  // namespace Plim
