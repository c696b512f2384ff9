/*
 * Draws polygons into small canvases held in memory and compares the pixels with exact colors,
 * with geometry worked out anew, or with limits on brightness. A Picture supplies a texture, a
 * Canvas supplies the target and the clip, and RasterizePolygon joins them; the results are read
 * back through Canvas::Get. The tests go from exact colors through placement, wild coordinates,
 * single coverage and edges to color gradients. Canvas surrounds its pixels with a marked border,
 * so that writes just outside the target land in memory the canvas owns and can be noticed.
 */
#include "framework/raster/rasterize_polygon.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <limits>
#include <numbers>
#include <set>
#include <string>
#include <vector>

namespace Plim {
namespace {

constexpr std::array formats = {PixelFormat::argb8888, PixelFormat::rgb888, PixelFormat::rgb565,
                                PixelFormat::rgb555};

// A picture of any pixel format with a border around it that nothing may touch.
class Canvas {
 public:
  // Fills the whole buffer with the border's byte first and then sets the inner pixels to the
  // background. pitch_ has to be known before Set, since At counts rows with it. A width of 7 at
  // two bytes a pixel gives (7 + 16) * 2 = 46 bytes a row.
  Canvas(int width, int height, PixelFormat format, std::uint32_t background = 0)
      : width_(width), height_(height), format_(format) {
    pitch_ = (width + 2 * border) * PixelSize();
    bytes_.resize(static_cast<std::size_t>(pitch_) * (height + 2 * border), untouched);
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) Set(x, y, background);
    }
  }

  RasterTarget Target() { return {At(0, 0), width_, height_, pitch_, format_}; }
  // One wider and higher than the canvas because the last column and row of a clip are not drawn:
  // 41 by 31 is needed to fill 40 by 30.
  Rect Whole() const { return {0, 0, width_ + 1, height_ + 1}; }

  std::uint32_t Get(int x, int y) {
    std::uint32_t pixel = 0;
    std::memcpy(&pixel, At(x, y), PixelSize());
    return pixel;
  }
  void Set(int x, int y, std::uint32_t pixel) { std::memcpy(At(x, y), &pixel, PixelSize()); }

  bool BorderIsUntouched() {
    for (int y = -border; y < height_ + border; ++y) {
      for (int x = -border; x < width_ + border; ++x) {
        const bool inside = x >= 0 && x < width_ && y >= 0 && y < height_;
        if (!inside && *static_cast<unsigned char*>(At(x, y)) != untouched) return false;
      }
    }
    return true;
  }

 private:
  static constexpr int border = 8;
  static constexpr unsigned char untouched = 0xA5;

  int PixelSize() const { return format_ == PixelFormat::argb8888 || format_ == PixelFormat::rgb888 ? 4 : 2; }
  void* At(int x, int y) { return bytes_.data() + (y + border) * pitch_ + (x + border) * PixelSize(); }

  int width_;
  int height_;
  PixelFormat format_;
  int pitch_;
  std::vector<unsigned char> bytes_;
};

struct Picture {
  int width;
  int height;
  std::vector<std::uint32_t> pixels;

  static Picture Plain(int width, int height, std::uint32_t color) {
    return {width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height, color)};
  }
  // The texture points into pixels, so the picture must outlive it and its vector must not be
  // resized meanwhile. The flags are gathered from all texels: alpha 0 sets has_transparency, 1 to
  // 254 set has_partial_alpha, and 255 sets neither.
  PixelTexture Texture() const {
    PixelTexture texture = {pixels.data(), width, height, false, false};
    for (const std::uint32_t pixel : pixels) {
      texture.has_transparency |= pixel >> 24 == 0;
      texture.has_partial_alpha |= pixel >> 24 != 0 && pixel >> 24 != 255;
    }
    return texture;
  }
};

// One way of drawing, and what pixels of the four formats become by it.
struct Drawing {
  std::string name;
  Picture picture;
  float u;  // in texels, the same everywhere
  float v;
  RasterStyle style;
  std::uint32_t vertex_color;
  struct Pixel {
    PixelFormat format;
    std::uint32_t before;
    std::uint32_t after;
  };
  std::vector<Pixel> pixels;
};

std::vector<Drawing::Pixel> OverBlack(std::uint32_t argb, std::uint32_t rgb, std::uint32_t rgb565,
                                      std::uint32_t rgb555) {
  return {{PixelFormat::argb8888, 0xFF000000, argb},
          {PixelFormat::rgb888, 0xFF000000, rgb},
          {PixelFormat::rgb565, 0, rgb565},
          {PixelFormat::rgb555, 0, rgb555}};
}

std::vector<Drawing::Pixel> OverWhite(std::uint32_t argb, std::uint32_t rgb, std::uint32_t rgb565,
                                      std::uint32_t rgb555) {
  return {{PixelFormat::argb8888, 0xFFFFFFFF, argb},
          {PixelFormat::rgb888, 0xFFFFFFFF, rgb},
          {PixelFormat::rgb565, 0xFFFF, rgb565},
          {PixelFormat::rgb555, 0x7FFF, rgb555}};
}

TEST(RasterizePolygon, GivesTheExactColors) {
  using enum PixelFormat;
  constexpr std::uint32_t white = 0xFFFFFFFF;
  const RasterStyle plain;
  const RasterStyle vertex = {.vertex_colors = true};
  const RasterStyle smooth = {.bilinear = true};
  const RasterStyle smooth_vertex = {.bilinear = true, .vertex_colors = true};
  // Takes the style by value, so the shared ones stay as they are. The alpha comes first:
  // tint(vertex, 255, 128) halves red and leaves the rest.
  const auto tint = [](RasterStyle style, int alpha, int red = 255, int green = 255, int blue = 255) {
    style.color = Color(red, green, blue, alpha);
    return style;
  };
  const auto one = [](std::uint32_t color) { return Picture::Plain(1, 1, color); };
  const auto four = [](std::uint32_t color) { return Picture::Plain(4, 4, color); };
  Picture rows = four(0);
  // Numbers the texels in their lowest byte, so the result tells which one was read. At u = 4.5 in
  // the first row the expected number is 4, the first texel of the second row.
  for (std::uint32_t i = 0; i < 16; ++i) rows.pixels[i] = 0xFF000000 | i;
  const Picture white_over_blue = {2, 2, {white, white, 0xFF0000FF, 0xFF0000FF}};
  Picture see_through = four(white);
  // One texel of alpha 0 raises has_transparency for the picture, while the drawing that uses it
  // reads the white texel at the opposite corner.
  see_through.pixels[15] = 0;

  // Expected pixels follow from the format and the blending. 0xFFFF8040 in rgb565 is 31 << 11 | 32
  // << 5 | 8 = 0xFC08, and in rgb555 it is 31 << 10 | 16 << 5 | 8 = 0x7E08. Several entries stand
  // on both sides of a threshold: white at tint 240 over black gives 0xED, at 241 it gives 0xFE; a
  // plain texel of alpha 8 leaves the background alone, alpha 9 is blended, and alpha 240 replaces
  // it. A rounding that differs by a single step fails here.
  const std::vector<Drawing> drawings = {
      {"opaque texel", one(0xFFFF8040), .5, .5, plain, 0, OverBlack(0xFFFF8040, 0xFFFF8040, 0xFC08, 0x7E08)},
      {"beyond the texture", four(white), 9, 3, plain, 0, OverWhite(0xFF000000, 0xFF000000, 0, 0)},
      {"beyond a row", rows, 4.5, .5, plain, 0, OverBlack(0xFF000004, 0xFF000004, 0, 0)},
      {"before the texture", rows, -.25, .5, plain, 0, OverWhite(0xFF000000, 0xFF000000, 0, 0)},
      {"red tint", one(0xFF808080), .5, .5, tint(plain, 255, 255, 0, 0), 0,
       OverBlack(0xFF7F0000, 0xFF7F0000, 0x7800, 0x3C00)},
      {"tint 240", one(white), .5, .5, tint(plain, 240), 0,
       OverBlack(0xFFEDEDED, 0xFFEDEDED, 0xEF7D, 0x77BD)},
      {"tint 241", one(white), .5, .5, tint(plain, 241), 0,
       OverBlack(0xFFFEFEFE, 0xFFFEFEFE, 0xFFFF, 0x7FFF)},
      {"tint 128", one(white), .5, .5, tint(plain, 128), 0,
       OverBlack(0xFF7E7E7E, 0xFF7E7E7E, 0x7BEF, 0x3DEF)},
      {"tint 0", one(white), .5, .5, tint(plain, 0), 0, OverWhite(0xFEFEFEFE, 0xFFFEFEFE, 0xF7BE, 0x7BDE)},
      {"tint 2 over nothing", one(white), .5, .5, tint(plain, 2), 0, {{argb8888, 0, 0}}},
      {"tint 100 over nothing", one(white), .5, .5, tint(plain, 100), 0, {{argb8888, 0, 0x62FDFDFD}}},
      {"tint 128 over half", one(white), .5, .5, tint(plain, 128), 0, {{argb8888, 0x80000000, 0xBFA8A8A8}}},
      {"tint 0 over nothing", one(white), .5, .5, tint(plain, 0), 0, {{argb8888, 0x00123456, 0x00123456}}},
      {"vertex 240", one(white), .5, .5, vertex, 0xF0FFFFFF, {{argb8888, 0xFF000000, 0xFFEDEDED}}},
      {"vertex 241", one(white), .5, .5, vertex, 0xF1FFFFFF, {{argb8888, 0xFF000000, 0xFFFEFEFE}}},
      {"vertex color", one(white), .5, .5, vertex, 0xFF80FFFF,
       OverBlack(0xFF7FFEFE, 0xFF7FFEFE, 0x7FFF, 0x3FFF)},
      {"tinted vertex color", one(white), .5, .5, tint(vertex, 255, 128), white,
       OverBlack(0xFF7EFDFD, 0xFF7EFDFD, 0x7FFF, 0x3FFF)},

      {"texel alpha 8", one(0x08FFFFFF), .5, .5, plain, 0, OverWhite(white, white, 0xFFFF, 0x7FFF)},
      {"texel alpha 239", one(0xEFFFFFFF), .5, .5, plain, 0,
       OverBlack(0xFFEEEEEE, 0xFFEEEEEE, 0xEF7D, 0x77BD)},
      {"texel alpha 240", one(0xF0FFFFFF), .5, .5, plain, 0, OverBlack(white, white, 0xFFFF, 0x7FFF)},
      {"half red",
       one(0x80FF0000),
       .5,
       .5,
       plain,
       0,
       {{argb8888, 0, 0x7FFE0000},
        {argb8888, 0xFF0000FF, 0xFF7F007F},
        {rgb888, 0xFF0000FF, 0xFF7F007E},
        {rgb565, 0x001F, 0x780E},
        {rgb555, 0x001F, 0x3C0E},
        {rgb555, 0x801F, 0x3C0E}}},
      {"texel alpha 9 over nothing", one(0x09FFFFFF), .5, .5, plain, 0, {{argb8888, 0, 0x08E3E3E3}}},
      {"texel alpha 100 over nothing", one(0x64FFFFFF), .5, .5, plain, 0, {{argb8888, 0, 0x63FDFDFD}}},
      {"texel alpha 239 over nothing", one(0xEFFFFFFF), .5, .5, plain, 0, {{argb8888, 0, 0xEEFEFEFE}}},
      {"texel alpha 128 over half", one(0x80FFFFFF), .5, .5, plain, 0, {{argb8888, 0x80000000, 0xBFA9A9A9}}},
      {"half white, red tint",
       one(0x80FFFFFF),
       .5,
       .5,
       tint(plain, 255, 255, 0, 0),
       0,
       {{argb8888, 0xFF000000, 0xFF7E0000}}},
      {"half white, tint 0", one(0x80FFFFFF), .5, .5, tint(plain, 0), 0,
       OverWhite(0xFEFEFEFE, 0xFFFEFEFE, 0xF7BE, 0x7BDE)},
      {"vertex 128, see-through picture",
       see_through,
       .5,
       .5,
       vertex,
       0x80FFFFFF,
       {{argb8888, 0xFF000000, 0xFF7E7E7E}}},

      {"smooth, between white", four(white), 1, 1, smooth, 0,
       OverBlack(0xFFFBFBFB, 0xFFFBFBFB, 0xFFDF, 0x7FFF)},
      {"smooth, one texel", one(0xFF804020), .5, .5, smooth, 0, {{rgb888, 0, 0xFF7F3F1F}}},
      {"smooth, left of the second row", white_over_blue, .25, 1.5, smooth, 0, {{rgb888, 0, 0xFF3E3EFD}}},
      {"smooth, at the right end", Picture::Plain(2, 1, white), 2, .5, smooth, 0,
       OverBlack(0xFF7E7E7E, 0xFF7E7E7E, 0x7BEF, 0x3DEF)},
      {"smooth, alpha 241", four(0xF1FFFFFF), 2, 2, smooth, 0, {{argb8888, 0xFF000000, 0xFFEFEFEF}}},
      {"smooth, alpha 240", four(0xF0FFFFFF), 2, 2, smooth, 0, {{argb8888, 0xFF000000, 0xFFECECEC}}},
      {"smooth, alpha 11", four(0x0BFFFFFF), 2, 2, smooth, 0, {{argb8888, 0xFF000000, 0xFF000000}}},
      {"smooth, half red",
       one(0x80FF0000),
       .5,
       .5,
       smooth,
       0,
       {{argb8888, 0, 0x7EFD0000},
        {argb8888, 0xFF0000FF, 0xFF7E007F},
        {rgb888, 0xFF0000FF, 0xFF7E007F},
        {rgb565, 0x001F, 0x780F},
        {rgb555, 0x001F, 0x3C0F}}},
      {"smooth, tint 128", four(white), 2, 2, tint(smooth, 128), 0,
       OverBlack(0xFF7D7D7D, 0xFF7D7D7D, 0x7BEF, 0x3DEF)},
      {"smooth, tint 0", four(white), 2, 2, tint(smooth, 0), 0,
       OverWhite(0xFEFEFEFE, 0xFFFEFEFE, 0xF7BE, 0x7BDE)},
      {"smooth, vertex white", four(white), 2, 2, smooth_vertex, white,
       OverBlack(0xFFF9F9F9, 0xFFF9F9F9, 0xFFDF, 0x7FFF)},
      {"smooth, tinted vertex white", four(white), 2, 2, tint(smooth_vertex, 128), white,
       OverBlack(0xFF7B7B7B, 0xFF7B7B7B, 0x7BCF, 0x3DEF)},
      {"smooth, tinted vertex white on white", four(white), 2, 2, tint(smooth_vertex, 128), white,
       OverWhite(0xFFFCFCFC, 0xFFFCFCFC, 0xF7BE, 0x7BDE)},
      {"smooth, vertex 242",
       four(white),
       2.5,
       2.5,
       smooth_vertex,
       0xF2FFFFFF,
       {{argb8888, white, 0xFFEEEEEE}, {rgb888, white, 0xFFEEEEEE}}},
      {"smooth, vertex 241",
       four(white),
       2.5,
       2.5,
       smooth_vertex,
       0xF1FFFFFF,
       {{argb8888, white, 0xFFFDFDFD}, {rgb888, white, 0xFFFCFCFC}}},
      {"smooth, vertex white, alpha 9", four(0x09FFFFFF), 2.5, 2.5, smooth_vertex, white, {{rgb888, 0, 0}}},
      {"smooth, vertex white, alpha 10",
       four(0x0AFFFFFF),
       2.5,
       2.5,
       smooth_vertex,
       white,
       {{rgb888, 0xFF000000, 0xFF060606}}},
      {"smooth, vertex 0",
       four(white),
       2.5,
       2.5,
       smooth_vertex,
       0x00FFFFFF,
       {{argb8888, 0xFF112233, 0xFE102132}}},
      {"smooth, vertex 100 over nothing",
       four(white),
       2.5,
       2.5,
       smooth_vertex,
       0x64FFFFFF,
       {{argb8888, 0, 0x62FDFDFD}}},
      {"smooth, vertex 50 over nothing",
       four(white),
       2.5,
       2.5,
       smooth_vertex,
       0x32FFFFFF,
       {{argb8888, 0, 0x30FFFFFF}}},
  };

  for (const Drawing& drawing : drawings) {
    for (const auto& [format, before, after] : drawing.pixels) {
      Canvas canvas(7, 3, format, before);
      const PixelTexture texture = drawing.picture.Texture();
      // Turns texels into the fraction of the picture that vertices carry: 2.5 texels of 4 become
      // 0.625.
      const float u = drawing.u / texture.width;
      const float v = drawing.v / texture.height;
      const std::uint32_t color = drawing.vertex_color;
      // Reaches past the canvas, whose farthest pixel (6, 2) lies well within x + y < 20. With u,
      // v and color equal at the three corners, interpolation has nothing to change.
      const std::array<PolygonVertex, 3> triangle = {
          {{0, 0, u, v, color}, {20, 0, u, v, color}, {0, 20, u, v, color}}};
      RasterizePolygon(triangle, &texture, drawing.style, canvas.Whole(), canvas.Target());
      for (int x = 0; x < 7; ++x) {
        EXPECT_EQ(canvas.Get(x, 2), after)
            << drawing.name << " in " << std::hex << static_cast<int>(format) << " over " << before
            << " gives " << canvas.Get(x, 2) << " for " << after;
      }
    }
  }
}

// A picture's four corners, turned around a point of the target.
std::array<PolygonVertex, 4> Turned(float width, float height, float degrees, float x, float y,
                                    std::uint32_t color = 0) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  std::array<PolygonVertex, 4> corners;
  for (int i = 0; i < 4; ++i) {
    // Goes left to right and then down: 0 and 1 are the upper corners, 2 and 3 the lower ones. The
    // callers pass the four on in this order, not in the order of the outline.
    const float u = static_cast<float>(i % 2);
    const float v = static_cast<float>(i / 2);
    const float across = (u - .5F) * width;
    const float down = (v - .5F) * height;
    // Turns the offset from the centre. With y pointing down, 90 degrees take a point from the
    // right of the centre to below it, so the picture turns clockwise.
    corners[i] = {x + across * std::cos(angle) - down * std::sin(angle),
                  y + across * std::sin(angle) + down * std::cos(angle), u, v, color};
  }
  return corners;
}

TEST(RasterizePolygon, ShowsEveryPartOfATurnedPictureInItsPlace) {
  constexpr int size = 300;
  Picture picture = Picture::Plain(size, size, 0);
  // Each texel holds its own column from bit 12 up and its row below that. Texel 605 is column 5
  // of row 2 and becomes 0xFF005002; the 12 bits would hold rows up to 4095.
  for (int i = 0; i < size * size; ++i) picture.pixels[i] = 0xFF000000 | i % size << 12 | i / size;
  const PixelTexture texture = picture.Texture();

  for (const float degrees : {0.F, 30.F, 90.F, 135.F, 180.F, 211.F}) {
    // At 30 degrees the square reaches about 205 pixels from its centre, past all four sides of
    // the canvas, so clipping is tested too.
    Canvas canvas(400, 330, PixelFormat::argb8888);
    const auto corners = Turned(size, size, degrees, 200, 150);
    RasterizePolygon(corners, &texture, {}, canvas.Whole(), canvas.Target());
    EXPECT_TRUE(canvas.BorderIsUntouched());
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    int misplaced = 0;
    for (int y = 0; y < 330; ++y) {
      for (int x = 0; x < 400; ++x) {
        // Turns the pixel back by the same angle to find the place in the picture that belongs
        // there; 150 is half its size.
        const float u = (x - 200) * std::cos(angle) + (y - 150) * std::sin(angle) + 150;
        const float v = (y - 150) * std::cos(angle) - (x - 200) * std::sin(angle) + 150;
        const std::uint32_t pixel = canvas.Get(x, y);
        const float inside = std::min({u, v, size - u, size - v});
        if (pixel == 0) {
          // Alpha 255 in the texels means that 0 can only be background. Such a pixel is wrong
          // when it lies more than 0.05 inside the edges.
          misplaced += inside > .05F;
        } else {
          const float column = static_cast<float>(pixel >> 12 & 0xFFF);
          const float row = static_cast<float>(pixel & 0xFFF);
          // A correct u lies within 0.5 of its texel's centre, and another 0.1 is allowed. A u of
          // 5.3 belongs to column 5, and 5.5 - 5.3 = 0.2 passes.
          misplaced += inside < -.05F || std::abs(column + .5F - u) > .6F || std::abs(row + .5F - v) > .6F;
        }
      }
    }
    EXPECT_EQ(misplaced, 0) << degrees;
  }
}

TEST(RasterizePolygon, StaysInsideTheTargetWhereverTheCornersAre) {
  constexpr float infinite = std::numeric_limits<float>::infinity();
  constexpr float none = std::numeric_limits<float>::quiet_NaN();
  const std::vector<std::array<float, 2>> places = {
      {-1e4F, -3e3F},  {2e4F, 10},      {30, 5e5F}, {-1e30F, 20},  {3e38F, -3e38F}, {12.5F, 1e-30F},
      {-3e38F, 3e38F}, {40, 20.00001F}, {0, 20},    {infinite, 0}, {3, none},       {39.99999F, 29.99999F}};
  Picture picture = Picture::Plain(32, 32, 0xFFC08040);
  const Picture see_through = Picture::Plain(32, 32, 0x80C08040);

  for (const PixelFormat format : formats) {
    // The bits of way choose the variant: 1 the opaque picture and the huge clip, 2 a half
    // transparent tint, 4 and 8 the two flags of the style. Multiples of 3 draw without a texture.
    for (int way = 0; way < 16; ++way) {
      const PixelTexture texture = (way & 1 ? picture : see_through).Texture();
      const RasterStyle style = {way & 2 ? Color(255, 200, 90, 128) : Color(255, 255, 255), (way & 4) != 0,
                                 (way & 8) != 0};
      Canvas canvas(40, 30, format);
      const Rect clip = way & 1 ? Rect{-50, -50, 2000000000, 2000000000} : canvas.Whole();
      int drawn = 0;
      for (const auto& a : places) {
        for (const auto& b : places) {
          // One corner stays at (20, 15) while the others run through the 144 pairs of places,
          // including equal ones that leave no area. The coordinates go into u and v as well, so
          // the texture meets infinity and NaN too.
          const std::array<PolygonVertex, 3> triangle = {{{20, 15, .5F, .5F, 0x80FFFFFF},
                                                          {a[0], a[1], a[0], 1, 0x80FF0000},
                                                          {b[0], b[1], 0, b[1], 0x800000FF}}};
          const std::uint32_t before = canvas.Get(20, 16);
          RasterizePolygon(triangle, way % 3 ? &texture : nullptr, style, clip, canvas.Target());
          drawn += canvas.Get(20, 16) != before;
        }
      }
      EXPECT_TRUE(canvas.BorderIsUntouched()) << way;
      // Without a texture and without vertex colors nothing is drawn, as for way 3; in the other
      // cases some triangle must have changed the pixel below the fixed corner.
      EXPECT_EQ(drawn > 0, way % 3 != 0 || style.vertex_colors) << way;
    }
  }
}

TEST(RasterizePolygon, DrawsEveryPixelOfAHalfTransparentShapeOnce) {
  const Picture picture = Picture::Plain(8, 8, 0xFFFFFFFF);
  const PixelTexture texture = picture.Texture();
  for (const PixelFormat format : formats) {
    for (int degrees = 0; degrees < 360; degrees += 7) {
      for (const PixelTexture* shown : {static_cast<const PixelTexture*>(nullptr), &texture}) {
        Canvas canvas(90, 70, format);
        // Over a background of 0, half transparent white gives one color when drawn once and
        // another when drawn twice.
        const auto corners = Turned(100, 40, static_cast<float>(degrees), 45.3F, 33.7F, 0x80FFFFFF);
        RasterizePolygon(corners, shown, {.vertex_colors = true}, canvas.Whole(), canvas.Target());
        std::set<std::uint32_t> inside, everywhere;
        for (int y = 0; y < 70; ++y) {
          for (int x = 0; x < 90; ++x) {
            everywhere.insert(canvas.Get(x, y));
            // The shape is 40 high, so a circle of radius 20 fits in it at any angle; 19.5 keeps
            // clear of the edges.
            if (std::hypot(x - 45.3F, y - 33.7F) < 19.5F) inside.insert(canvas.Get(x, y));
          }
        }
        // A gap inside the shape or a pixel drawn twice would add a second color here. Over the
        // whole canvas, the background makes it two.
        EXPECT_EQ(inside.size(), 1U) << degrees;
        EXPECT_EQ(everywhere.size(), 2U) << degrees;
      }
    }
  }
}

TEST(RasterizePolygon, LeavesOutRightAndBottomEdges) {
  struct Case {
    float left, top, right, bottom;
    Rect clip;
    Rect drawn;
  };
  const Rect whole = {0, 0, 41, 31};
  // Pixels lie at whole coordinates and are drawn where left <= x < right. From 2 to 5 gives
  // columns 2, 3 and 4, while 2.0001 to 5.0001 gives 3, 4 and 5; rows 0.25 to 0.75 hold no whole
  // number and draw nothing. A clip of 10 by 20 at (7, 5) lets 9 by 19 through, and a width of 0
  // lets nothing through.
  const std::vector<Case> cases = {{2, 3, 5, 6, whole, {2, 3, 3, 3}},
                                   {2.0001F, 3, 5.0001F, 6, whole, {3, 3, 3, 3}},
                                   {2, .25F, 5, .75F, whole, {}},
                                   {2, .5F, 5, 1.5F, whole, {2, 1, 3, 1}},
                                   {-9, -9, 90, 90, whole, {0, 0, 40, 30}},
                                   {-9, -9, 90, 90, {0, 0, 40, 30}, {0, 0, 39, 29}},
                                   {-9, -9, 90, 90, {7, 5, 10, 20}, {7, 5, 9, 19}},
                                   {-9, -9, 90, 90, {7, 5, 0, 20}, {}}};
  for (const Case& each : cases) {
    Canvas canvas(40, 30, PixelFormat::rgb888);
    const std::array<PolygonVertex, 4> corners = {
        {{each.left, each.top}, {each.right, each.top}, {each.left, each.bottom}, {each.right, each.bottom}}};
    RasterizePolygon(corners, nullptr, {.vertex_colors = true}, each.clip, canvas.Target());
    for (int y = 0; y < 30; ++y) {
      for (int x = 0; x < 40; ++x) {
        EXPECT_EQ(canvas.Get(x, y) != 0, each.drawn.Contains(x, y)) << each.left << ": " << x << ' ' << y;
      }
    }
  }
}

TEST(RasterizePolygon, FadesEvenlyBetweenVertexColors) {
  // A dark rim of alpha 0 around a white centre: nothing on the way may be brighter than what lies further
  // in.
  for (const std::uint32_t rim : {0x00000000U, 0x00FFFFFFU}) {
    Canvas canvas(201, 201, PixelFormat::rgb888, 0xFF000000);
    // Steps of 10 degrees. The remainder brings point 36 back to point 0 exactly, so the last
    // slice closes the circle without a gap.
    const auto on_rim = [&](int i) {
      const float angle = static_cast<float>(i % 36) * std::numbers::pi_v<float> / 18;
      return PolygonVertex{100 + 99 * std::cos(angle), 100 + 99 * std::sin(angle), 0, 0, rim};
    };
    for (int i = 0; i < 36; ++i) {
      const std::array<PolygonVertex, 3> slice = {{{100, 100, 0, 0, 0xFFFFFFFF}, on_rim(i), on_rim(i + 1)}};
      RasterizePolygon(slice, nullptr, {.vertex_colors = true}, canvas.Whole(), canvas.Target());
    }
    EXPECT_EQ(canvas.Get(100, 100), 0xFFFFFFFFU);
    for (int y = 0; y < 201; ++y) {
      for (int x = 0; x < 201; ++x) {
        // Brightness may fall in a straight line from 255 in the centre to 0 at radius 99, plus a
        // margin of 18: at distance 49.5 the limit is 145.5. Past about 106 it turns negative, and
        // max makes it 0, so the corners must stay black.
        const float brightest = 255 * (1 - std::hypot(x - 100.F, y - 100.F) / 99) + 18;
        EXPECT_LE(canvas.Get(x, y) & 255, std::max(brightest, 0.F)) << x << ' ' << y;
      }
    }
  }
}

}  // namespace
}  // namespace Plim
