/*
 * Shows frames and triangles in a window on a virtual screen and reads the pixels back from there.
 * The suite runs twice, for the accelerated display and for the one in memory. What triangles
 * should look like is worked out by a simple painter in the test itself: it goes through the
 * pixels, mixes corner colours and picture, and blends them into a frame that the display's result
 * is compared with.
 */
#include "platform/display.h"

#include <SDL_events.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>
#include <stdexcept>

#include "platform/virtual_screen.h"
#include "platform/window.h"

namespace platform {
namespace {

constexpr int width = 320, height = 240;
using Frame = std::vector<std::uint32_t>;
using Channels = std::array<float, 4>;  // blue, green, red, alpha: 0 to 1

Channels channels(std::uint32_t color) {
  Channels result;
  // Blue is the lowest byte, so 0xFF102080 gives blue 0x80, green 0x20, red 0x10 and alpha 0xFF.
  for (int i = 0; i < 4; ++i) result[i] = static_cast<float>(color >> 8 * i & 255) / 255;
  return result;
}

struct Picture {
  int size;
  bool smooth;
  Frame pixels;

  Channels texel(int x, int y) const {
    // Clamping repeats the border pixels, so a smooth look past the edge, or u = 1, still finds
    // one.
    return channels(pixels[std::clamp(y, 0, size - 1) * size + std::clamp(x, 0, size - 1)]);
  }
  Channels at(float u, float v) const {
    if (!smooth) return texel(static_cast<int>(u * size), static_cast<int>(v * size));
    // The middle of a pixel lies at a half. With size 4, u = 0.5 gives x = 1.5: pixels 1 and 2 in
    // equal parts.
    const float x = u * size - 0.5f, y = v * size - 0.5f;
    const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
    Channels result;
    for (int i = 0; i < 4; ++i)
      result[i] =
          std::lerp(std::lerp(texel(left, top)[i], texel(left + 1, top)[i], x - left),
                    std::lerp(texel(left, top + 1)[i], texel(left + 1, top + 1)[i], x - left), y - top);
    return result;
  }
};

Channels blended(const Channels& source, const Channels& frame, Blend blend) {
  // Three colours are filled in and the fourth entry isn't; draw takes no more than three.
  Channels result;
  for (int i = 0; i < 3; ++i) {
    switch (blend) {
      case Blend::none:
        result[i] = source[i];
        break;
      case Blend::alpha:
        result[i] = std::lerp(frame[i], source[i], source[3]);
        break;
      case Blend::additive:
        result[i] = std::min(1.0f, frame[i] + source[i] * source[3]);
        break;
      case Blend::multiply:
        result[i] = frame[i] * source[i];
        break;
    }
  }
  return result;
}

struct Triangle {
  std::array<DeviceVertex, 3> corners;
  const Picture* picture;
  Blend blend;
  ClipBox clip = {0, 0, width, height};
};

// The plain meaning of a triangle, point by point.
void draw(Frame& frame, const Triangle& triangle) {
  const auto& [a, b, c] = triangle.corners;
  // Twice the signed area of the triangle from, to, (x, y); its sign tells the side of the line.
  const auto side = [](const DeviceVertex& from, const DeviceVertex& to, float x, float y) {
    return (to.x - from.x) * (y - from.y) - (to.y - from.y) * (x - from.x);
  };
  const float area = side(a, b, c.x, c.y);
  const ClipBox& clip = triangle.clip;
  for (int y = clip.y; y < clip.y + clip.height; ++y)
    for (int x = clip.x; x < clip.x + clip.width; ++x) {
      const float px = x + 0.5f, py = y + 0.5f;
      // Dividing by the area, which has the same sign, makes the shares positive inside whichever
      // way the corners go round. They add up to 1 and weigh colours and picture coordinates.
      const float share[] = {side(b, c, px, py) / area, side(c, a, px, py) / area, side(a, b, px, py) / area};
      // A share of 0 still counts as inside, so points on an edge are drawn.
      if (std::ranges::any_of(share, [](float part) { return part < 0; })) continue;
      Channels source{};
      float u = 0, v = 0;
      for (int i = 0; i < 3; ++i) {
        const DeviceVertex& corner = triangle.corners[i];
        u += share[i] * corner.u;
        v += share[i] * corner.v;
        for (int j = 0; j < 4; ++j) source[j] += share[i] * channels(corner.color)[j];
      }
      if (triangle.picture)
        for (int j = 0; j < 4; ++j) source[j] *= triangle.picture->at(u, v)[j];
      std::uint32_t& pixel = frame[y * width + x];
      const Channels result = blended(source, channels(pixel), triangle.blend);
      // The top byte stays 0, as in the frames read back from the screen.
      pixel = 0;
      for (int j = 0; j < 3; ++j) pixel |= static_cast<std::uint32_t>(std::lround(result[j] * 255)) << 8 * j;
    }
}

int pixels_apart(const Frame& a, const Frame& b) {
  return static_cast<int>(std::ranges::count_if(std::views::iota(0, width * height), [&](int i) {
    // Alpha is left out, and differences of up to 2 in 255 pass as rounding.
    for (int shift = 0; shift < 24; shift += 8)
      if (std::abs(int(a[i] >> shift & 255) - int(b[i] >> shift & 255)) > 2) return true;
    return false;
  }));
}

// The screen is wider than the frame, so the frame stands between two bars.
class DisplayTest : public ::testing::TestWithParam<bool> {
 protected:
  static constexpr int bar = 40;

  DisplayTest() {
    std::string error;
    window_ = Window::open(
        {.title = "Test display", .design_width = width, .design_height = height, .full_screen = true},
        error);
    if (!window_) throw std::runtime_error(error);
    while (window_->size().x != width + 2 * bar) window_->wait(10), window_->poll();
    open(GetParam());
  }

  void open(bool accelerated) {
    std::string error;
    // The old display goes first, so that two never hold the window at once.
    display_.reset();
    display_ = Display::open(*window_, {.width = width, .height = height, .accelerated = accelerated}, error);
    if (!display_) throw std::runtime_error(error);
  }

  Frame shown() {
    EXPECT_TRUE(display_->present());
    return screen_.look(bar, 0, width, height);
  }

  void fill(const Frame& frame) {
    std::ranges::copy(frame, display_->pixels());
    display_->write_back();
  }

  // The order matters: members are destroyed from the last to the first, so the display goes
  // before its window and the window before the screen.
  VirtualScreen screen_{width + 2 * bar, height};
  std::unique_ptr<Window> window_;
  std::unique_ptr<Display> display_;
};

TEST_P(DisplayTest, TheFrameIsShownWholeAndKeepsItsPixels) {
  Frame frame(width * height);
  // The largest value, 76799 * 37, is below 0xFFFFFF, so no two pixels are alike and a shift of
  // the picture shows.
  for (int i = 0; i < width * height; ++i) frame[i] = static_cast<std::uint32_t>(i * 37) & 0xFFFFFF;
  fill(frame);
  EXPECT_EQ(shown(), frame);
  EXPECT_THAT(screen_.look(0, 0, bar, height), ::testing::Each(0u));

  display_->pixels()[5 * width + 7] = frame[5 * width + 7] = 0xFFFFFF;
  display_->write_back();
  shown();
  // Presented a second time without new pixels, the frame must still be there.
  EXPECT_EQ(shown(), frame);
}

TEST_P(DisplayTest, AfterALossItIsRestoredAndDrawnAnew) {
  const Frame frame(width * height, 0x336699);
  SDL_Event loss{};
  loss.type = SDL_RENDER_DEVICE_RESET;
  // The event stands in for a real loss; present() then fails, and after restore() the frame is
  // filled afresh.
  SDL_PushEvent(&loss);
  EXPECT_FALSE(display_->present());
  ASSERT_TRUE(display_->restore());
  fill(frame);
  EXPECT_EQ(shown(), frame);
}

TEST_P(DisplayTest, TheOtherRoadCanTakeOverTheSameWindow) {
  const Frame frame(width * height, 0x808000);
  shown();
  open(!GetParam());
  fill(frame);
  EXPECT_EQ(shown(), frame);
}

TEST_P(DisplayTest, BothRoadsShowTheSameTriangles) {
  Picture squares{4, false, {}}, soft{4, true, {}};
  for (std::uint32_t i = 0; i < 16; ++i) {
    // The diagonal is transparent magenta. Alpha blending must not show it, while multiplying
    // ignores alpha and does use it.
    squares.pixels.push_back(i % 4 == i / 4 ? 0x00FF00FF : 0xFF000000 | i * 0x0B110D);
    // Alpha climbs in steps of 17 from 0 to 255.
    soft.pixels.push_back((i * 17) << 24 | 0xFFFF00 >> i);
  }
  const std::vector<Triangle> scene = {
      {{{{-20.3f, -10.2f, 0, 0, 0xFF102080},
         {330.1f, 3.7f, 0, 0, 0xFFE0C020},
         {150.6f, 260.9f, 0, 0, 0xFF40F0A0}}},
       nullptr,
       Blend::none},
      {{{{20.3f, 11.1f, 0, 0, 0xFFFFFFFF},
         {180.7f, 30.2f, 1, 0, 0xFFFF80FF},
         {40.4f, 170.6f, 0, 1, 0x80FFFFFF}}},
       &squares,
       Blend::alpha},
      {{{{300.3f, 20.1f, 1, 0, 0xFFFFFFFF},
         {290.7f, 200.2f, 1, 1, 0x40FFFFFF},
         {130.4f, 90.6f, 0, 0.5f, 0xFF8080FF}}},
       &soft,
       Blend::alpha},
      {{{{60.3f, 90.1f, 0, 0, 0xC0FF8040},
         {250.7f, 120.2f, 1, 0, 0x60FFFFFF},
         {90.4f, 230.6f, 0, 1, 0xFFFFFFFF}}},
       &soft,
       Blend::additive,
       {70, 100, 90, 75}},
      {{{{160.3f, 100.1f, 0, 0, 0x00FFFFFF},
         {280.7f, 170.2f, 1, 0, 0x60FFFFFF},
         {110.4f, 235.6f, 0, 1, 0xFF80FFFF}}},
       &squares,
       Blend::multiply},
  };
  Frame expected(width * height);
  for (const Triangle& triangle : scene) draw(expected, triangle);

  if (!display_->accelerated()) {
    EXPECT_EQ(display_->create_texture(4, 4, false), nullptr);
    // This road has no textures, so the finished frame is put in whole and must come back exactly.
    fill(expected);
    EXPECT_EQ(shown(), expected);
    return;
  }
  for (const Triangle& triangle : scene) {
    std::unique_ptr<Texture> texture;
    if (triangle.picture) {
      texture = display_->create_texture(4, 4, triangle.picture->smooth);
      ASSERT_TRUE(texture && texture->update(triangle.picture->pixels.data()));
    }
    ASSERT_TRUE(display_->draw_triangles(triangle.corners, texture.get(), triangle.blend, triangle.clip));
  }
  // A point whose middle lies on an edge may fall to either side.
  EXPECT_LT(pixels_apart(shown(), expected), 10);
}

INSTANTIATE_TEST_SUITE_P(Road, DisplayTest, ::testing::Bool(),
                         [](const auto& road) { return road.param ? "Accelerated" : "InMemory"; });

}  // namespace
}  // namespace platform
