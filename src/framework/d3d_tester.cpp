/*
 * Judges an accelerated display by drawing the same things into its frame and into a picture in
 * memory, then counting the pixels that differ. Run opens the display, works through the table of
 * checks, asks the frame whether the device refused anything and finally times both ways of
 * drawing. Wrong pixels, refusals and a missing device are failures, while slowness is just a
 * warning. The display is closed again when Run returns.
 */
#include "framework/d3d_tester.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdlib>

#include "framework/dd_image.h"

namespace Plim {

namespace {

// A picture without any symmetry, with clear, half clear and opaque places.
MemoryImage TestPicture() {
  constexpr int size = 48;
  MemoryImage picture(size, size);
  picture.FillArea({4, 4, 40, 40}, {200, 40, 20});
  picture.FillArea({4, 4, 20, 10}, {20, 220, 60});
  picture.FillArea({24, 24, 8, 20}, {240, 240, 90});
  std::uint32_t* pixels = picture.PixelBits();
  // Rows 14 to 23 become half clear, with an alpha of 128. Pixels that are zero stay so, which
  // keeps the clear border clear.
  for (int i = size * 14; i < size * 24; ++i)
    pixels[i] = (pixels[i] & 0xFFFFFF) | (pixels[i] ? 0x80000000 : 0);
  // The pixels were written directly, so the picture has to be told that they changed.
  picture.MarkPixelsDirty();
  return picture;
}

// What the device draws must look like what memory draws.
struct Check {
  const char* what;
  void (*draw)(MemoryImage& target, const MemoryImage& picture);
};

// The functions capture nothing and so turn into plain pointers, as the constexpr table needs.
constexpr std::array checks = {
    Check{"filled boxes",
          [](MemoryImage& target, const MemoryImage&) {
            target.FillArea({10, 20, 100, 30}, {250, 120, 10});
            target.FillArea({60, 10, 40, 100}, {10, 120, 250, 100});
          }},
    Check{"pictures", [](MemoryImage& target,
                         const MemoryImage& picture) { target.CopyAt(picture, 30, 50, picture.Bounds()); }},
    Check{"tinted pictures",
          [](MemoryImage& target, const MemoryImage& picture) {
            target.CopyAt(picture, 30, 50, picture.Bounds(), {255, 128, 64, 150});
          }},
    Check{"added pictures",
          [](MemoryImage& target, const MemoryImage& picture) {
            target.CopyAt(picture, 30, 50, picture.Bounds(), white, DrawMode::additive);
          }},
    Check{"multiplied pictures",
          [](MemoryImage& target, const MemoryImage& picture) {
            target.CopyAt(picture, 30, 50, picture.Bounds(), white, DrawMode::multiply);
          }},
    Check{"cut pictures",
          [](MemoryImage& target, const MemoryImage& picture) {
            // The part would cover 30 to 60 across and 50 to 80 down; the clip leaves 40 to 55 and
            // 52 to 80, so it is cut on the left, the right and the top.
            target.CopyAtF(picture, 30, 50, {8, 6, 30, 30}, {40, 52, 15, 90});
          }},
    Check{"stretched pictures",
          [](MemoryImage& target, const MemoryImage& picture) {
            target.CopyStretched(picture, {20, 30, 150, 110}, picture.Bounds(), target.Bounds());
          }},
    Check{"turned pictures",
          [](MemoryImage& target, const MemoryImage& picture) {
            target.CopyRotated(picture, 80, 70, picture.Bounds(), target.Bounds(), white, DrawMode::normal,
                               0.5, 10, 20);
          }},
};

// The number of pixels that anybody would see to differ.
int CountDifferences(const Image& a, const Image& b) {
  // The size is taken from the first picture alone, so both must have the same.
  const std::size_t count = static_cast<std::size_t>(a.PixelWidth()) * a.PixelHeight();
  const std::uint32_t* of_a = a.PixelBits();
  const std::uint32_t* of_b = b.PixelBits();
  int different = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const auto apart = [&](int shift) {
      return std::abs(static_cast<int>(of_a[i] >> shift & 255) - static_cast<int>(of_b[i] >> shift & 255));
    };
    // The channel that is furthest apart decides: a distance of 24 still passes, 25 counts. Alpha
    // is left out.
    different += std::max({apart(0), apart(8), apart(16)}) > 24;
  }
  return different;
}

// How long a busy frame takes.
std::chrono::steady_clock::duration Measure(MemoryImage& target, const MemoryImage& picture) {
  const auto draw = [&](int times) {
    for (int i = 0; i < times; ++i)
      target.CopyStretched(picture, target.Bounds(), picture.Bounds(), target.Bounds());
    return static_cast<const Image&>(target).PixelBits();  // only now has everything been drawn
  };
  // One untimed drawing first, so that work done just once, such as making the texture, doesn't
  // count.
  draw(1);
  const auto start = std::chrono::steady_clock::now();
  draw(20);
  return std::chrono::steady_clock::now() - start;
}

}  // namespace

D3DTester D3DTester::Run(platform::Window& window) {
  D3DTester result;
  std::string error;
  const auto display = platform::Display::open(window, {.accelerated = true, .vertical_sync = false}, error);
  if (!display) {
    result.failures.push_back("no accelerated device: " + error);
    return result;
  }
  DDImage frame(*display);
  // A copy of the frame as a plain MemoryImage has the same size, but its drawing calls stay in
  // memory.
  MemoryImage expected(frame);
  const MemoryImage picture = TestPicture();
  const Color ground(90, 140, 190);
  // The edges of turned and stretched pictures may differ a little.
  constexpr int allowed = 60;
  for (const Check& check : checks) {
    // Both targets are drawn through the same virtual calls, which lead to the device for the
    // frame. Filling them first keeps one check's picture out of the next.
    for (MemoryImage* target : {static_cast<MemoryImage*>(&frame), &expected}) {
      target->FillArea(target->Bounds(), ground);
      check.draw(*target, picture);
    }
    if (CountDifferences(frame, expected) > allowed)
      result.failures.push_back(std::string(check.what) + " look wrong");
  }

  // This needs its own question: what the device refuses may have been drawn in memory instead,
  // and then the pixels match.
  if (frame.had_trouble) result.failures.push_back("the device refused to draw");
  if (Measure(frame, picture) > Measure(expected, picture))
    result.warnings.push_back("slower than drawing in memory");
  return result;
}

}  // namespace Plim
