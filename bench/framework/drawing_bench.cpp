/*
 * Times drawing into a 1024 by 768 picture in memory, and the same work done by SDL and pixman for
 * comparison. SoftDisc() and Frame() make the inputs before the timed loops, so making them isn't
 * measured. Paste and PasteBySdl take the same kinds, and Stretch and StretchByPixman the same
 * percentages, so results with equal arguments can be set side by side. The frame isn't refilled
 * between rounds: each round draws over what the last one left.
 */
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <pixman.h>

#include <cmath>
#include <cstdlib>
#include <memory>
#include <random>

#include "framework/graphics.h"
#include "framework/sys_font.h"

// A full frame drawn in memory, beside SDL's software blit and pixman's bilinear scaling, and a busy scene.
namespace Plim {
namespace {

constexpr int width = 1024;
constexpr int height = 768;

// A disc with a wide soft rim.
MemoryImage SoftDisc(int across, int down) {
  MemoryImage disc(across, down);
  for (int i = 0; i < across * down; ++i) {
    // The index becomes a column and a row, both scaled to run from -1 to 1, so a picture that
    // isn't square gets an ellipse.
    const double from_center = std::hypot(2.0 * (i % across) / across - 1, 2.0 * (i / across) / down - 1);
    // Full cover up to a distance of 0.5625, where (1.2 - 0.5625) * 400 is 255, and none from 1.2
    // on. The middles of the edges, near distance 1, still get about 80, while the corners, at
    // about 1.41, are clear.
    const auto alpha = static_cast<std::uint32_t>(std::clamp((1.2 - from_center) * 400, 0.0, 255.0));
    // The mask keeps the colour out of the alpha byte: from i = 217886 on, i * 77 needs more than
    // 24 bits.
    disc.PixelBits()[i] = alpha << 24 | (i * 77 & 0xFFFFFF);
  }
  return disc;
}

MemoryImage Frame() {
  return {std::vector<std::uint32_t>(width * height, 0xFF336699), width, height};
}

// These numbers travel as the benchmark's argument and are cast back, so alpha must stay first and
// additive last for DenseRange to cover them all.
enum Kind { alpha, tinted, additive };
const Color tint(255, 200, 120, 180);

void Paste(benchmark::State& state) {
  const auto kind = static_cast<Kind>(state.range(0));
  const MemoryImage disc = SoftDisc(width, height);
  MemoryImage frame = Frame();
  for (auto _ : state) {
    frame.CopyAt(disc, 0, 0, disc.Bounds(), kind == tinted ? tint : white,
                 kind == additive ? DrawMode::additive : DrawMode::normal);
  }
}
BENCHMARK(Paste)->ArgName("kind")->DenseRange(alpha, additive)->Unit(benchmark::kMicrosecond);

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Wraps the image's pixels without copying them, at four bytes a pixel. SDL doesn't free memory it
// was handed this way, and the image must outlive the surface; the callers declare the image
// first, so the surface is destroyed before it.
Surface SurfaceOf(MemoryImage& image, Uint32 format) {
  return {SDL_CreateRGBSurfaceWithFormatFrom(image.PixelBits(), image.PixelWidth(), image.PixelHeight(), 32,
                                             image.PixelWidth() * 4, format),
          SDL_FreeSurface};
}

void PasteBySdl(benchmark::State& state) {
  const auto kind = static_cast<Kind>(state.range(0));
  MemoryImage disc = SoftDisc(width, height);
  MemoryImage frame = Frame();
  const Surface source = SurfaceOf(disc, SDL_PIXELFORMAT_ARGB8888);
  // This format has 32 bits a pixel as well, but its top byte is unused, so SDL blends onto an
  // opaque target and has no alpha to keep there.
  const Surface target = SurfaceOf(frame, SDL_PIXELFORMAT_RGB888);
  SDL_SetSurfaceBlendMode(source.get(), kind == additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
  if (kind == tinted) {
    // SDL multiplies the source by these: a green of 100 becomes 100 * 200 / 255, about 78, and an
    // alpha of 255 becomes 180. The surface remembers them, so they are set once, before the
    // timing.
    SDL_SetSurfaceColorMod(source.get(), tint.red, tint.green, tint.blue);
    SDL_SetSurfaceAlphaMod(source.get(), tint.alpha);
  }
  for (auto _ : state) SDL_BlitSurface(source.get(), nullptr, target.get(), nullptr);
}
BENCHMARK(PasteBySdl)->ArgName("kind")->DenseRange(alpha, additive)->Unit(benchmark::kMicrosecond);

// From a picture of this many percent of the frame's size.
void Stretch(benchmark::State& state) {
  const auto percent = static_cast<int>(state.range(0));
  // Whole-number division cuts the size: 30 gives 307 by 230 and 140 gives 1433 by 1075. The first
  // three percentages enlarge the picture to the frame, the last one shrinks it.
  const MemoryImage disc = SoftDisc(width * percent / 100, height * percent / 100);
  MemoryImage frame = Frame();
  for (auto _ : state) frame.CopyStretched(disc, frame.Bounds(), disc.Bounds(), frame.Bounds());
}
BENCHMARK(Stretch)->ArgName("percent")->Arg(30)->Arg(65)->Arg(90)->Arg(140)->Unit(benchmark::kMicrosecond);

// With the filter that gives every pixel its share where the picture shrinks, as ours does.
void StretchByPixman(benchmark::State& state) {
  const auto percent = static_cast<int>(state.range(0));
  MemoryImage disc = SoftDisc(width * percent / 100, height * percent / 100);
  MemoryImage frame = Frame();
  pixman_image_t* source = pixman_image_create_bits(PIXMAN_a8r8g8b8, disc.PixelWidth(), disc.PixelHeight(),
                                                    disc.PixelBits(), disc.PixelWidth() * 4);
  pixman_image_t* target =
      pixman_image_create_bits(PIXMAN_x8r8g8b8, width, height, frame.PixelBits(), width * 4);
  pixman_transform_t transform;
  // A pixman transform leads from a target pixel back to the source, so the factor is percent /
  // 100 and not its inverse: at 30, column 1000 of the frame is looked up at 300 in the picture.
  pixman_transform_init_scale(&transform, pixman_double_to_fixed(percent / 100.0),
                              pixman_double_to_fixed(percent / 100.0));
  pixman_image_set_transform(source, &transform);
  if (percent < 100) {
    pixman_image_set_filter(source, PIXMAN_FILTER_BILINEAR, nullptr, 0);
  } else {
    int count = 0;
    // Read back from the matrix, so that the filter fits the very scale of the transform, in 16.16
    // fixed point. At 140 percent a target pixel spans 1.4 source pixels each way, and the box
    // kernel averages over them. The two fours below are numbers of bits, which makes 16 positions
    // within a pixel each way.
    const pixman_fixed_t scale = transform.matrix[0][0];
    pixman_fixed_t* shares = pixman_filter_create_separable_convolution(
        &count, scale, scale, PIXMAN_KERNEL_IMPULSE, PIXMAN_KERNEL_IMPULSE, PIXMAN_KERNEL_BOX,
        PIXMAN_KERNEL_BOX, 4, 4);
    pixman_image_set_filter(source, PIXMAN_FILTER_SEPARABLE_CONVOLUTION, shares, count);
    // pixman_image_set_filter copies the values, so the array can go as soon as it has returned.
    std::free(shares);
  }
  for (auto _ : state) {
    pixman_image_composite32(PIXMAN_OP_OVER, source, nullptr, target, 0, 0, 0, 0, 0, 0, width, height);
  }
  // This releases pixman's own objects; the pixels belong to disc and frame.
  pixman_image_unref(source);
  pixman_image_unref(target);
}
BENCHMARK(StretchByPixman)
    ->ArgName("percent")
    ->Arg(30)
    ->Arg(65)
    ->Arg(90)
    ->Arg(140)
    ->Unit(benchmark::kMicrosecond);

// A level as it is played: the scene, hundreds of objects with their shadows, some of them faded, turned or
// between pixels, a glow, and the list of tasks.
void BusyScene(benchmark::State& state) {
  const MemoryImage scene = Frame();
  std::vector<MemoryImage> objects;
  for (int i = 0; i < 40; ++i) objects.push_back(SoftDisc(30 + i * 3, 120 - i * 2));
  const MemoryImage glow = SoftDisc(300, 300);
  const auto font = std::make_shared<SysFont>("Arial", 12);
  MemoryImage frame = Frame();
  for (auto _ : state) {
    // Seeded afresh in each round, so the objects lie in the same places in each frame and the
    // rounds cost the same.
    std::minstd_rand place(1);
    Graphics graphics(frame);
    graphics.PasteImage(scene, 0, 0);
    graphics.UseImageTint(true);
    for (int i = 0; i < 300; ++i) {
      const MemoryImage& object = objects[i % objects.size()];
      // x runs from -40 to 983 and y from -40 to 727, so some objects hang over the edges and
      // clipping is measured too.
      const int x = static_cast<int>(place() % width) - 40;
      const int y = static_cast<int>(place() % height) - 40;
      // With the tint on, black at alpha 90 makes a shadow of the object's own picture. It is
      // drawn first, so that the object covers it.
      graphics.UseColor({0, 0, 0, 90});
      graphics.PasteImage(object, x + 5, y + 5);
      graphics.UseColor(i % 10 == 0 ? Color(255, 255, 255, 120) : white);
      // Of the 300 objects 15 are turned, i being 1, 21 and so on up to 281, and 15 lie between
      // pixels. The faded ones have multiples of 10, so they are never among these.
      if (i % 20 == 1) {
        graphics.PasteImageRotated(object, static_cast<float>(x), static_cast<float>(y), i * 0.1, 20, 20);
      } else if (i % 20 == 2) {
        graphics.PasteImageAt(object, static_cast<float>(x) + 0.3f, static_cast<float>(y) + 0.6f);
      } else {
        graphics.PasteImage(object, x, y);
      }
    }
    graphics.UseDrawMode(DrawMode::additive);
    // The colour is still white from the last object, number 299, so the glow isn't faded.
    graphics.PasteImage(glow, 400, 200);
    graphics.UseDrawMode(DrawMode::normal);
    graphics.UseFont(font);
    for (int i = 0; i < 20; ++i) graphics.WriteText(u"Старый фонарь, old lantern", 10, 30 + i * 20);
  }
}
BENCHMARK(BusyScene)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Plim
