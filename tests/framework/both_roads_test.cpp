/*
 * Draws the same things in memory and on the accelerated device and demands results that a player
 * couldn't tell apart. DrawPage fills a page with numbered cells, each showing one kind of
 * drawing, and the BothRoads fixture opens one display in either mode on a shared window. The
 * other tests check that the frame never becomes transparent and that the device notices changed,
 * short-lived and oversized pictures.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cstdlib>

#include "framework/d3d_tester.h"
#include "framework/dd_interface.h"
#include "framework/graphics.h"
#include "framework/matrix3x3.h"
#include "framework/sys_font.h"
#include "platform/virtual_screen.h"

namespace Plim {
namespace {

// An arrow that shows every turn and mirroring, with a soft edge on one side and a hole.
MemoryImage Arrow() {
  constexpr int size = 80;
  MemoryImage arrow(size, size);
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const bool in_shaft = x >= 10 && x < 30 && y >= 20;
      // The head is a triangle with its tip at the top near x = 20. It is cut off at the left edge
      // of the image, so it isn't symmetrical.
      const bool in_head = y < 40 && x - 20 < y && 20 - x < y;
      if (!in_shaft && !in_head) continue;
      // Fades over the last rows, from 243 at y = 61 to 27 at y = 79, so alpha doesn't fall below
      // zero.
      const std::uint32_t alpha = y > 60 ? 255 - (y - 60) * 12 : 255;
      // The shift adds 2 * x to green. The head ends at x = 58, which gives 64 + 116 = 180, so
      // nothing spills into red.
      arrow.PixelBits()[y * size + x] = (alpha << 24) + 0xE04030 + (x << 9);
    }
  }
  arrow.EraseArea({16, 30, 8, 8});
  return arrow;
}

// Everything that both roads can draw.
void DrawPage(MemoryImage& frame) {
  // Made once and used for both pages, so a difference can't come from the pictures or fonts
  // themselves.
  static const MemoryImage arrow = Arrow();
  static const auto font = std::make_shared<SysFont>("Tahoma", 14);
  static const auto heading = std::make_shared<SysFont>("Arial", 28, FontStyle{true, true, true});
  frame.EraseAll();
  Graphics page(frame);
  page.UseFont(font);
  // 48 stripes of 16 rows cover all 768 rows. The changing colours give blending something
  // different to work on in each row.
  for (int stripe = 0; stripe < 48; ++stripe) {
    page.UseColor({40 + stripe * 2, 60, 110 - stripe});
    page.FillBox({0, stripe * 16, 1024, 16});
  }

  int number = 0;
  const auto cell = [&](const char16_t* title, auto draw) {
    // A copy of the page's state: offsets, colours, clips and modes set in one cell end with it.
    Graphics box(page);
    // Six cells of 170 pixels make 1020 of the 1024 columns. Cell 7 lands at 170, 170. The 20
    // cells need four rows, 680 pixels high.
    box.Offset(number % 6 * 170, number / 6 * 170);
    box.UseColor({230, 230, 230});
    box.OutlineBox({4, 4, 160, 160});
    box.WriteText(title, 10, 22);
    box.Offset(20, 40);
    draw(box);
    ++number;
  };
  const Color faded{120, 200, 255, 150};
  for (const DrawMode mode : {DrawMode::normal, DrawMode::additive}) {
    const auto with_mode = [&](const char16_t* title, auto draw) {
      cell(title, [&](Graphics& g) {
        // Set after the frame and title are drawn, so those look the same in both modes.
        g.UseDrawMode(mode);
        draw(g);
      });
    };
    with_mode(u"plain", [](Graphics& g) { g.PasteImage(arrow, 0, 0); });
    with_mode(u"tinted", [&](Graphics& g) {
      g.UseImageTint(true);
      g.UseColor(faded);
      g.PasteImage(arrow, 0, 0);
    });
    with_mode(u"between pixels", [](Graphics& g) { g.PasteImageAt(arrow, 10.5f, 0.25f); });
    with_mode(u"part", [](Graphics& g) {
      g.PasteImagePart(arrow, 0, 0, {0, 0, 30, 40});
      g.PasteImagePartAt(arrow, 60.5f, 30.5f, {10, 20, 30, 40});
    });
    with_mode(u"stretched", [](Graphics& g) {
      g.PasteImageStretched(arrow, {0, 0, 130, 60});
      g.PasteImagePartStretched(arrow, {50, 70, 70, 45}, {0, 0, 40, 40});
    });
    with_mode(u"turned 30°", [](Graphics& g) {
      g.PasteImageRotated(arrow, 20, 20, 0.5236, 20, 40);
      // A quarter turn of a part only, about a centre that isn't the middle of that part.
      g.PasteImageRotated(arrow, 100, 70, 1.5708, 10, 10, Rect{0, 0, 40, 40});
    });
    with_mode(u"and scaled", [](Graphics& g) {
      g.PasteImageRotated(arrow, 30, 10, 0.5236, 20, 40, {}, 1.3f);
      g.PasteImageRotated(arrow, 90, 60, -0.3, 20, 40, Rect{0, 0, 40, 40}, 0.6f);
    });
  }
  cell(u"box", [](Graphics& g) { g.PasteBoxImage(arrow, {0, 0, 130, 110}, Rect{10, 20, 20, 30}); });
  cell(u"clip", [](Graphics& g) {
    g.NarrowClip({10, 10, 50, 35});
    g.PasteImage(arrow, 0, 0);
    g.PasteImageRotated(arrow, 20, 20, 0.5, 20, 40);
    g.WriteText(u"Cut text", 20, 40);
  });
  cell(u"lines", [](Graphics& g) {
    g.Line(0, 0, 130, 40);
    g.Line(0, 110, 30, 0);
    g.UseColor({255, 80, 80, 128});
    g.FillBox({20, 40, 80, 50});
    g.OutlineBox({40, 60, 80, 50});
  });
  cell(u"wrapped", [](Graphics& g) {
    g.WrapText({0, 0, 130, 0}, u"A ^FFE060^lantern^^ in the attic, фонарь на чердаке", -1, Justify::left);
  });
  cell(u"centred", [](Graphics& g) {
    g.WrapText({0, 0, 130, 0}, u"A ^FFE060^lantern^^ in the attic, фонарь на чердаке", 24, Justify::center);
  });
  cell(u"right", [&](Graphics& g) {
    g.WrapText({0, 0, 130, 0}, u"To the right", -1, Justify::right);
    g.UseFont(heading);
    g.UseColor({255, 220, 120, 200});
    g.WriteText(u"Attic", 10, 90);
  });
}

class BothRoads : public ::testing::Test {
 protected:
  void SetUp() override {
    std::string error;
    window_ = platform::Window::open({.title = "Page"}, error);
    ASSERT_TRUE(window_) << error;
  }

  DDImage& Open(bool accelerated) {
    EXPECT_TRUE(display_.Open(*window_, {.accelerated = accelerated, .vertical_sync = false}))
        << display_.ErrorText();
    // Without this check a fall back to memory would let the test compare memory with itself.
    EXPECT_EQ(display_.IsAccelerated(), accelerated);
    return *display_.ScreenImage();
  }

  VirtualScreen screen_{1100, 850};
  std::unique_ptr<platform::Window> window_;
  DDInterface display_;
};

TEST_F(BothRoads, DrawTheSamePage) {
  const auto draw = [&](bool accelerated) {
    DDImage& frame = Open(accelerated);
    DrawPage(frame);
    EXPECT_TRUE(display_.PresentScreen());
    // The copy keeps the pixels after the same display is opened again for the other road.
    return MemoryImage(frame);
  };
  const MemoryImage in_memory = draw(false);
  const MemoryImage on_device = draw(true);
  int different = 0;
  for (int i = 0; i < 1024 * 768; ++i) {
    for (int shift = 0; shift < 32; shift += 8) {
      const int apart = static_cast<int>(in_memory.PixelBits()[i] >> shift & 255) -
                        static_cast<int>(on_device.PixelBits()[i] >> shift & 255);
      // Each channel is compared by itself. Rounding may put it up to 12 apart; of more than three
      // million values fewer than 300 may differ by more, which leaves room for a few edge pixels.
      different += std::abs(apart) > 12;
    }
  }
  EXPECT_LT(different, 300);
  EXPECT_FALSE(display_.HadTrouble());
  // The tester gets the same window, so the display lets go of it first.
  display_.Close();
  EXPECT_THAT(D3DTester::Run(*window_).failures, ::testing::ElementsAre());
}

TEST_F(BothRoads, TheFrameStaysOpaque) {
  const MemoryImage arrow = Arrow();
  for (const bool accelerated : {false, true}) {
    DDImage& frame = Open(accelerated);
    // Nearly invisible and half-faded pictures are blended by both ways of copying; neither may
    // leave its alpha in the frame.
    for (const int alpha : {0, 1, 100}) {
      const Color faded(255, 255, 255, alpha);
      frame.CopyTransformed(arrow, 200, 200, {}, arrow.Bounds(), frame.Bounds(), faded);
      frame.CopyAt(arrow, 200, 200, arrow.Bounds(), faded);
    }
    EXPECT_FALSE(frame.Texture().has_transparency || frame.Texture().has_partial_alpha) << accelerated;
  }
}

TEST_F(BothRoads, TheDeviceFollowsItsPictures) {
  DDImage& frame = Open(true);
  // Draws the picture in the corner and reads back the frame's first pixel, which shows what the
  // device really used.
  const auto shown = [&](const Image& picture) {
    frame.CopyAt(picture, 0, 0, picture.Bounds());
    return frame.PixelBits()[0];
  };
  MemoryImage picture(4, 4);
  picture.FillArea(picture.Bounds(), {255, 0, 0});
  EXPECT_EQ(shown(picture), 0xFFFF0000);
  picture.PixelBits()[0] = 0xFF0000FF;
  // Pixels written directly go unnoticed until they are marked; the device could otherwise go on
  // drawing its red copy.
  picture.MarkPixelsDirty();
  EXPECT_EQ(shown(picture), 0xFF0000FF);
  // Each picture is gone before the next is made, and the next may get the same address. Green
  // equals the size, so a texture left from an earlier picture would show.
  for (int size = 1; size < 40; ++size) {
    MemoryImage passing(size, size);
    passing.FillArea(passing.Bounds(), {0, size, 0});
    EXPECT_EQ(shown(passing), Color(0, size, 0).PackArgb());
  }

  // Too wide for any device; memory steps in.
  MemoryImage wide(100000, 1);
  wide.FillArea(wide.Bounds(), {9, 9, 9});
  // Asked before and after, so the trouble is known to come from the wide picture. Its pixel must
  // be right nevertheless.
  EXPECT_FALSE(display_.HadTrouble());
  EXPECT_EQ(shown(wide), Color(9, 9, 9).PackArgb());
  EXPECT_TRUE(display_.HadTrouble());
}

}  // namespace
}  // namespace Plim
