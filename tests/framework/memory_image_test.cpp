#include "framework/memory_image.h"

#include <gmock/gmock.h>

#include <numbers>

#include "framework/graphics.h"
#include "framework/matrix3x3.h"
#include "framework/raster/rasterize_polygon.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;
using Words = std::vector<std::uint32_t>;

Words PixelsOf(const Image& image) {
  return {image.PixelBits(), image.PixelBits() + image.PixelWidth() * image.PixelHeight()};
}

// The same blend for one pixel, for a row that fills vectors and for one that leaves a rest.
TEST(MemoryImage, BlendsEachModeAndTint) {
  struct Case {
    std::uint32_t target, source;
    Color tint;
    DrawMode mode;
    std::uint32_t result;
  };
  const Color half{255, 255, 255, 128};
  const Case cases[] = {
      {0xFF102030, 0xFFAABBCC, white, DrawMode::normal, 0xFFAABBCC},
      {0xFF102030, 0x00AABBCC, white, DrawMode::normal, 0xFF102030},
      {0xFF000000, 0x80FF8040, white, DrawMode::normal, 0xFF804020},
      {0xFFFFFFFF, 0x80000000, white, DrawMode::normal, 0xFF7F7F7F},
      {0xFF000000, 0xFFFFFFFF, half, DrawMode::normal, 0xFF808080},
      {0xFF000000, 0xFFFFFFFF, {255, 0, 51}, DrawMode::normal, 0xFFFF0033},
      {0x00000000, 0x80FF8040, white, DrawMode::normal, 0x80FF8040},
      {0x80FF0000, 0x800000FF, white, DrawMode::normal, 0xC05500AA},
      {0xFF102030, 0xFF102030, white, DrawMode::additive, 0xFF204060},
      {0xFFF0F0F0, 0xFF202020, white, DrawMode::additive, 0xFFFFFFFF},
      {0x40102030, 0x80FF0000, white, DrawMode::additive, 0x40902030},
      {0xFF000000, 0xFFFFFFFF, half, DrawMode::additive, 0xFF808080},
      {0x80FF8040, 0x40FF8033, white, DrawMode::multiply, 0x80FF400D},
  };
  for (const Case& c : cases) {
    for (const int width : {1, 8, 75}) {
      MemoryImage target(Words(width, c.target), width, 1);
      const MemoryImage source(Words(width, c.source), width, 1);
      target.CopyAt(source, 0, 0, source.Bounds(), c.tint, c.mode);
      EXPECT_EQ(PixelsOf(target), Words(width, c.result))
          << std::hex << c.source << " over " << c.target << ", width " << std::dec << width;
    }
  }
}

// A picture of 3 by 2 without any symmetry.
MemoryImage Letters() {
  return {{0xFF00000A, 0xFF00000B, 0xFF00000C, 0xFF00000D, 0xFF00000E, 0xFF00000F}, 3, 2};
}

std::string Shown(const Image& image) {
  std::string text;
  for (int i = 0; i < image.PixelWidth() * image.PixelHeight(); ++i) {
    if (i > 0 && i % image.PixelWidth() == 0) text += '/';
    const std::uint32_t pixel = image.PixelBits()[i];
    text += pixel == 0 ? '.' : static_cast<char>('A' + (pixel & 255) - 10);
  }
  return text;
}

TEST(MemoryImage, CutsWhatLiesOutside) {
  struct Case {
    int x, y;
    Rect part;
    const char* result;
  };
  for (const Case& c :
       {Case{0, 0, {0, 0, 3, 2}, "ABC./DEF./..../...."}, Case{-1, -1, {0, 0, 3, 2}, "EF../..../..../...."},
        Case{2, 3, {0, 0, 3, 2}, "..../..../..../..AB"}, Case{1, 1, {1, 0, 9, 9}, "..../.BC./.EF./...."},
        Case{0, 0, {-1, -1, 3, 2}, "..../.AB./..../...."}, Case{9, 9, {0, 0, 3, 2}, "..../..../..../...."}}) {
    MemoryImage target(4, 4);
    target.CopyAt(Letters(), c.x, c.y, c.part);
    EXPECT_EQ(Shown(target), c.result) << c.x << ", " << c.y;
  }
}

TEST(MemoryImage, TurnsCounterClockwise) {
  struct Case {
    int quarters;
    const char* result;
  };
  for (const Case& c : {Case{0, "ABC./DEF./..../...."}, Case{1, "CF../BE../AD../...."},
                        Case{2, "FED./CBA./..../...."}, Case{-1, "DA../EB../FC../...."}}) {
    MemoryImage target(4, 4);
    // Odd turns land beside their place, since the picture is wider than high.
    const bool odd = c.quarters % 2 != 0;
    target.CopyRotated(Letters(), odd ? -0.5f : 0, odd ? 0.5f : 0, {0, 0, 3, 2}, target.Bounds(), white,
                       DrawMode::normal, c.quarters * std::numbers::pi / 2, 1.5, 1);
    EXPECT_EQ(Shown(target), c.result) << c.quarters;
  }
}

TEST(MemoryImage, StretchesQuickAndSmooth) {
  const MemoryImage source({0xFF000000, 0xFFFFFFFF}, 2, 1);
  const auto stretched = [&](int width, bool quick) {
    MemoryImage target(width, 1);
    target.CopyStretched(source, target.Bounds(), source.Bounds(), target.Bounds(), white, DrawMode::normal,
                         quick);
    return PixelsOf(target);
  };
  EXPECT_THAT(stretched(4, true), ElementsAre(0xFF000000, 0xFF000000, 0xFFFFFFFF, 0xFFFFFFFF));
  EXPECT_THAT(stretched(4, false), ElementsAre(0xFF000000, 0xFF404040, 0xFFBFBFBF, 0xFFFFFFFF));
  EXPECT_THAT(stretched(1, false), ElementsAre(0xFF808080));

  // Transparent neighbours leave no dark rim.
  const MemoryImage spot({0, 0xFFFFFFFF, 0}, 3, 1);
  MemoryImage target({0xFFFFFFFF, 0xFFFFFFFF, 0xFFFFFFFF, 0xFFFFFFFF}, 4, 1);
  target.CopyAtF(spot, 0.5f, 0, spot.Bounds(), target.Bounds());
  EXPECT_EQ(PixelsOf(target), Words(4, 0xFFFFFFFF));
}

TEST(MemoryImage, DrawsBetweenPixels) {
  MemoryImage target(Words(4, 0xFF000000), 4, 1);
  const MemoryImage source({0xFF808080, 0xFF808080, 0xFF000000}, 3, 1);
  target.CopyAtF(source, 0.25f, 0, source.Bounds(), {0, 0, 3, 1});
  EXPECT_THAT(PixelsOf(target), ElementsAre(0xFF808080, 0xFF808080, 0xFF202020, 0xFF000000));
}

// Positions that come from a division by zero or a runaway animation draw nothing, and nowhere else.
TEST(MemoryImage, BearsAbsurdPlaces) {
  const MemoryImage source(Words(64 * 64, 0xFFFFFFFF), 64, 64);
  MemoryImage target(40, 40);
  for (const float far :
       {1e9f, -1e30f, std::numeric_limits<float>::quiet_NaN(), std::numeric_limits<float>::infinity()}) {
    target.CopyAtF(source, far, 0, source.Bounds(), target.Bounds());
    target.CopyRotated(source, 0, far, source.Bounds(), target.Bounds(), white, DrawMode::normal, 1, 3, 3);
    target.CopyRotated(source, 0, 0, source.Bounds(), target.Bounds(), white, DrawMode::normal, 1, far, 3);
  }
  EXPECT_EQ(PixelsOf(target), Words(40 * 40));
  for (int step = 0; step < 64; ++step) {
    target.CopyRotated(source, -20.3f, -11.7f, {-3, 5, 90, 41}, {-5, -5, 90, 90}, white, DrawMode::additive,
                       step * 0.1, 30.1f, 22);
    target.CopyStretched(source, {-step, step - 30, step * 7, step}, {3, -4, step, 99}, {-5, -5, 90, 90},
                         white, DrawMode::normal, step % 2);
  }
  MemoryImage empty;
  empty.CopyAt(source, 0, 0, source.Bounds());
  target.CopyStretched(empty, target.Bounds(), empty.Bounds(), target.Bounds());
}

TEST(MemoryImage, DrawsThroughTheRasteriser) {
  MemoryImage source(Words(100, 0xFF0000FF), 10, 10);
  MemoryImage target(20, 20);
  target.CopyTransformed(source, 10, 10, {{{0, -1, 0}, {1, 0, 0}, {0, 0, 1}}}, source.Bounds(),
                         target.Bounds());
  EXPECT_EQ(target.PixelBits()[20 * 10 + 10], 0xFF0000FF);
  EXPECT_EQ(target.PixelBits()[20 * 2 + 2], 0u);

  const PolygonVertex triangle[] = {
      {0, 0, 0, 0, 0xFF00FF00}, {10, 0, 0, 0, 0xFF00FF00}, {0, 10, 0, 0, 0xFF00FF00}};
  target.EraseAll();
  target.CopyTriangles(nullptr, triangle, 5, 5, target.Bounds());
  EXPECT_EQ(target.PixelBits()[20 * 7 + 7], 0xFF00FF00);
  EXPECT_EQ(target.PixelBits()[20 * 2 + 2], 0u);
}

TEST(Graphics, DrawsFromItsOriginWithinItsClip) {
  MemoryImage target(6, 5);
  Graphics graphics(target);
  graphics.UseColor({0, 0, 10});
  graphics.Offset(1, 1);
  Graphics narrow = graphics;
  narrow.NarrowClip({0, 0, 2, 9});
  EXPECT_EQ(narrow.ClipRect(), (Rect{1, 1, 2, 4}));
  graphics.OutlineBox({0, 0, 3, 2});
  EXPECT_EQ(Shown(target), "....../.AAAA./.A..A./.AAAA./......");

  target.EraseAll();
  narrow.PasteImage(Letters(), 0, 0);
  narrow.PasteImagePart(Letters(), 0, 2, {1, 1, 2, 1});
  EXPECT_EQ(Shown(target), "....../.AB.../.DE.../.EF.../......");

  target.EraseAll();
  const MemoryImage digits(
      {10 | 255u << 24, 11 | 255u << 24, 12 | 255u << 24, 13 | 255u << 24, 14 | 255u << 24, 15 | 255u << 24,
       16 | 255u << 24, 17 | 255u << 24, 18 | 255u << 24, 19 | 255u << 24},
      10, 1);
  graphics.PasteNumber(105, 0, 0, digits, 0);
  graphics.PasteNumber(0, 0, 2, digits, 1);
  EXPECT_EQ(Shown(target), "....../.BAF../....../.A..../......");

  target.EraseAll();
  graphics.PasteBoxImage(Letters(), {0, 0, 4, 3}, Rect{0, 0, 3, 2});
  graphics.UseImageTint(true);
  graphics.UseColor({255, 255, 255, 0});
  graphics.PasteImage(Letters(), 0, 0);
  EXPECT_EQ(Shown(target), "....../.ABBC./.DEEF./.ABBC./......");
}

TEST(Graphics, MixesPixelsOnlyWhenTold) {
  const MemoryImage source({0xFFFF0000, 0xFF0000FF}, 2, 1);
  const Matrix3x3 eight_times{{{8, 0, 0}, {0, 8, 0}, {0, 0, 1}}};
  for (const bool bilinear : {false, true}) {
    MemoryImage target(16, 8);
    Graphics graphics(target);
    graphics.UseBilinear(bilinear);
    graphics.PasteImageTransformed(source, 8, 4, eight_times, source.Bounds());
    const std::uint32_t between = target.PixelBits()[16 * 4 + 6];
    EXPECT_EQ(between == 0xFFFF0000, !bilinear) << std::hex << between;
  }
}

TEST(Image, CellsFollowTheGridAtOnce) {
  MemoryImage image(60, 40);
  image.SetGrid(4, 3);
  EXPECT_EQ(image.CellRect(7), (Rect{20, 20, 20, 10}));
  image.SetGrid(0, 0);
  EXPECT_EQ(image.CellRect(0), image.Bounds());
}

TEST(Image, KnowsItsAlphaAfterEachChange) {
  MemoryImage image(Words(4, 0xFF123456), 2, 2);
  const auto flags = [&] {
    return std::pair(image.Texture().has_transparency, image.Texture().has_partial_alpha);
  };
  EXPECT_EQ(flags(), std::pair(false, false));
  image.EraseArea({0, 0, 1, 1});
  EXPECT_EQ(flags(), std::pair(true, false));
  image.PixelBits()[1] = 0x80000000;
  image.MarkPixelsDirty();
  EXPECT_EQ(flags(), std::pair(true, true));
}

TEST(MemoryImage, AllOfThemCanBeListed) {
  const MemoryImage picture(3, 3);
  MemoryImage::VisitAll([&](const std::vector<const MemoryImage*>& pictures) {
    const MemoryImage thumbnail(*pictures[0]);
    EXPECT_EQ(std::ranges::count(pictures, &picture), 1);
  });
}

}  // namespace
}  // namespace Plim
