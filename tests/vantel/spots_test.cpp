/*
 * Checks spots by drawing them on small canvases and looking at the pixels. For animations it
 * follows time to the frame on show, through play, loop, pause, scale and angle, using a strip
 * whose frames differ in colour. For text it covers line breaks, letters that reach beyond their
 * box and centring. The tests advance time themselves through update() or set_time(), so no clock
 * is involved.
 */
#include <gmock/gmock.h>

#include "framework/sys_font.h"
#include "vantel/spots/animation_spot.h"
#include "vantel/spots/string_spot.h"
#include "vantel/spots/text_spot.h"

namespace zarno::vantel {
namespace {

using Direction = AnimationSpot::Direction;

// Four frames of 10 x 10, each in a colour of its own.
std::shared_ptr<Plim::MemoryImage> make_strip() {
  auto strip = std::make_shared<Plim::MemoryImage>(10, 40);
  // Red runs 50, 100, 150, 200, so no frame is black and a drawn pixel can be told from an empty
  // canvas.
  for (int frame = 0; frame < 4; ++frame) strip->FillArea({0, 10 * frame, 10, 10}, {50 + 50 * frame, 0, 0});
  // Four rows and one column, which makes a frame 10 x 10.
  strip->SetGrid(4, 1);
  return strip;
}

TEST(AnimationSpot, ShowsTheFrameOfItsTime) {
  AnimationSpot spot;
  spot.set_animation(make_strip());
  EXPECT_EQ(spot.dimensions(), (Dimensions2<int>{10, 10}));
  spot.set_duration(1);
  // With four frames in one second the frame is time * 4 rounded down: 0.249 gives 0.996 and frame
  // 0, while 0.25 gives frame 1. From 1 second on it stays at the last frame, 3.
  for (const auto& [time, frame] :
       {std::pair{0.f, 0}, {0.249f, 0}, {0.25f, 1}, {0.9f, 3}, {1.f, 3}, {7.f, 3}}) {
    spot.set_time(time);
    EXPECT_EQ(spot.current_frame(), frame) << time;
  }
  EXPECT_FALSE(spot.playing());
}

TEST(AnimationSpot, PlaysToItsEnd) {
  struct Case {
    const char* name;
    Direction direction;
    bool looped;
    float duration;
    float start;
    int steps;
    bool playing;
    int frame;
  };
  // Steps are 0.1 seconds. Six reach 0.6, and 0.6 * 4 = 2.4 is frame 2; twelve in a loop wrap to
  // 0.2 and frame 0. Backwards in a loop, eleven go from 1 to -0.1, which wraps to 0.9 and frame
  // 3. Eleven rather than ten pass the end clearly, whatever rounding does. A duration of 0 stops
  // at once, or stays on frame 0 in a loop.
  for (const Case& each : {Case{"on its way", Direction::forwards, false, 1, 0, 6, true, 2},
                           {"at the end", Direction::forwards, false, 1, 0, 11, false, 3},
                           {"in a loop", Direction::forwards, true, 1, 0, 12, true, 0},
                           {"backwards", Direction::backwards, false, 1, 1, 6, true, 1},
                           {"at the start", Direction::backwards, false, 1, 1, 11, false, 0},
                           {"in a loop backwards", Direction::backwards, true, 1, 1, 11, true, 3},
                           {"no time at all", Direction::forwards, false, 0, 0, 1, false, 0},
                           {"no time in a loop", Direction::forwards, true, 0, 0, 3, true, 0}}) {
    AnimationSpot spot;
    spot.set_animation(make_strip());
    spot.set_duration(each.duration);
    spot.set_direction(each.direction);
    spot.set_looped(each.looped);
    spot.play_from_start();
    // Comes after play_from_start() so that the start chosen by the case holds.
    spot.set_time(each.start);
    for (int i = 0; i < each.steps; ++i) spot.update(0.1f);
    EXPECT_EQ(spot.playing(), each.playing) << each.name;
    EXPECT_EQ(spot.current_frame(), each.frame) << each.name;
  }
}

TEST(AnimationSpot, PausesAndHides) {
  AnimationSpot spot;
  spot.set_animation(make_strip());
  spot.set_duration(1);
  const auto is_seen = [&] {
    Plim::MemoryImage canvas(10, 10);
    spot.draw(Plim::Graphics(canvas));
    // Entry 55 is column 5 of row 5, about the middle of the frame.
    return std::as_const(canvas).PixelBits()[55] != 0;
  };
  EXPECT_TRUE(is_seen());
  spot.set_hidden_when_stopped(true);
  EXPECT_FALSE(is_seen());
  spot.play_from_start();
  spot.update(0.3f);
  spot.set_paused(true);
  // This time must not count: 0.3 * 4 = 1.2 stays frame 1. A paused spot is not a stopped one and
  // remains visible, and after going on it reaches 0.6 and frame 2.
  spot.update(0.3f);
  EXPECT_EQ(spot.current_frame(), 1);
  EXPECT_TRUE(is_seen());
  spot.set_paused(false);
  spot.update(0.3f);
  EXPECT_EQ(spot.current_frame(), 2);
}

TEST(AnimationSpot, IsScaledAndTurnedAboutItsMiddle) {
  struct Case {
    float scale, angle;
    int reach;     // from the middle to the left, where it still covers the canvas
    int diagonal;  // the same to the upper left
  };
  // An eighth of a turn in radians, that is 45 degrees.
  const float eighth = 0.7854f;
  // The middle is at (25, 25) and half a side is 5. Turned by 45 degrees, a corner points left and
  // reaches 5 * 1.41 = 7.07, so 6 is covered and 9 is not; to the upper left the side is 5 away,
  // 3.54 on each axis, so 3 is covered and 6 is not. Scale 2 doubles these distances.
  for (const Case& each : {Case{1, 0, 4, 4}, {2, 0, 9, 9}, {1, eighth, 6, 3}, {2, eighth, 13, 6}}) {
    for (const bool additive : {false, true}) {
      for (const bool quick : {false, true}) {
        Plim::MemoryImage canvas(60, 60);
        Plim::Graphics graphics(canvas);
        graphics.UseQuickStretch(quick);
        AnimationSpot spot;
        spot.set_animation(make_strip());
        spot.set_position({20, 20});
        spot.set_scale(each.scale);
        spot.set_angle(each.angle);
        spot.set_additive(additive);
        spot.draw(graphics);
        const auto covered = [&](int left, int up) {
          return std::as_const(canvas).PixelBits()[(25 - up) * 60 + 25 - left] != 0;
        };
        EXPECT_TRUE(covered(each.reach, 0) && covered(each.diagonal, each.diagonal)) << each.scale;
        // Three pixels further out must be empty; the gap leaves room for softened edges.
        EXPECT_FALSE(covered(each.reach + 3, 0) || covered(each.diagonal + 3, each.diagonal + 3))
            << each.scale;
      }
    }
  }
}

class TextTest : public ::testing::Test {
 protected:
  Plim::FontPtr font = std::make_shared<Plim::SysFont>("DejaVu Sans", 12);
};

TEST_F(TextTest, BreaksIntoLines) {
  TextSpot spot;
  spot.set_font(font);
  // Wide enough for three words and the space after them, so "in" moves to the next line. The
  // space at the break is dropped from the line's text.
  spot.set_dimensions({font->TextWidth(u"a few words "), 500});
  spot.set_text(u"a few words in lines\nand more");
  std::vector<std::u16string> lines;
  for (const TextSpot::Line& line : spot.lines()) lines.push_back(line.text);
  EXPECT_THAT(lines, ::testing::ElementsAre(u"a few words", u"in lines", u"and more"));
  EXPECT_EQ(spot.text_dimensions().width, font->TextWidth(u"a few words"));
  // With 0 the width sets no limit: only the line break in the text remains, and the box shrinks
  // to the text.
  spot.fit(0);
  EXPECT_EQ(spot.lines().size(), 2u);
  EXPECT_EQ(spot.dimensions(), spot.text_dimensions());
}

// How much of the picture the letters cover.
int count_ink(const Plim::MemoryImage& picture) {
  // Sums the alpha of the pixels, 0 to 255 each, so half covered edges count by their share.
  int ink = 0;
  for (int i = 0; i < picture.PixelWidth() * picture.PixelHeight(); ++i)
    ink += static_cast<int>(picture.PixelBits()[i] >> 24);
  return ink;
}

TEST_F(TextTest, PicturesHaveRoomForLettersThatReachOut) {
  for (const char* const face : {"URW Bookman", "DejaVu Sans"}) {
    font = std::make_shared<Plim::SysFont>(face, 13, Plim::FontStyle{.bold = true, .italic = true});
    for (const char16_t* const words : {u"Öffne die Truhe", u"jÄf\nÜjÝ"}) {
      TextSpot spot;
      spot.set_font(font);
      spot.set_text(words);
      spot.fit(0);
      spot.set_position({50, 50});
      // With 50 pixels free above and to the left, letters that lean out of their box still land
      // on the canvas. Equal ink then shows that text_picture() cuts nothing off.
      Plim::MemoryImage canvas(400, 200);
      spot.draw(Plim::Graphics(canvas));
      EXPECT_EQ(count_ink(*text_picture(spot)), count_ink(canvas)) << face;
    }
  }
}

TEST_F(TextTest, StandsCenteredOnItsPosition) {
  Plim::MemoryImage canvas(200, 60);
  StringSpot spot;
  spot.set_font(font);
  spot.set_color({255, 255, 255});
  spot.set_text(u"HHHH");
  spot.set_centered(true);
  spot.set_position({100, 20});
  // No turn and half a turn. The letters can stay centred on column 100 both times only if they
  // turn about their middle.
  for (const float angle : {0.f, 3.14159f}) {
    spot.set_angle(angle);
    canvas.EraseAll();
    spot.draw(Plim::Graphics(canvas));
    // Start values beyond both ends. If nothing were drawn, the middle would still come out as
    // 100, but the width of -200 would fail the second check.
    int left = 200, right = 0;
    for (int i = 0; i < 200 * 60; ++i) {
      // Skips pixels less than half opaque, so faint edges do not widen the result.
      if (std::as_const(canvas).PixelBits()[i] >> 24 < 128) continue;
      left = std::min(left, i % 200);
      right = std::max(right, i % 200);
    }
    EXPECT_NEAR((left + right) / 2, 100, 2) << angle;
    EXPECT_NEAR(right - left, spot.dimensions().width, 6) << angle;
  }
}

}  // namespace
}  // namespace zarno::vantel
