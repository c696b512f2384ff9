/*
 * Tests a board of 100 by 100 pixels by stroking it and reading its pixels, whose top byte is the
 * opacity. Its mask is light in the upper half only, which bounds where paint may go.
 */
#include "gui/painting/paint_board.h"

#include <gtest/gtest.h>

namespace zarno::game::gui {
namespace {

constexpr Plim::Color red{255, 0, 0};

class PaintBoardTest : public ::testing::Test {
 protected:
  // Its lower half takes no paint.
  static Plim::MemoryImage light_above() {
    Plim::MemoryImage mask(100, 100);
    mask.FillArea({0, 0, 100, 50}, Plim::white);
    return mask;
  }

  // Goes over the line twice within one stroke, so a board that added paint at each pass would
  // show it.
  void stroke(const std::optional<Plim::Color>& color, int y) {
    board.start_stroke({10, 100, 0}, color);
    board.stroke({10, y}, {90, y});
    board.stroke({90, y}, {10, y});
    board.finish_stroke();
  }
  std::uint32_t pixel(int x, int y) const { return board.picture().PixelBits()[y * 100 + x]; }

  PaintBoard board{{100, 100}, std::make_unique<Plim::MemoryImage>(light_above()).get()};
};

TEST_F(PaintBoardTest, TakesOneCoatAStroke) {
  stroke(red, 20);
  // The top byte 0x64 is the brush's 100, laid on once in spite of the two passes.
  EXPECT_EQ(pixel(50, 20), 0x64FF0000u);
  stroke(red, 20);
  // A second coat covers part of what is still clear: 100 + 100 * (1 - 100 / 255) is about 161.
  EXPECT_NEAR(pixel(50, 20) >> 24, 161, 1);
  // Without a colour the stroke erases, and takes off the full 100: 161 - 100 = 61.
  stroke(std::nullopt, 20);
  EXPECT_NEAR(pixel(50, 20) >> 24, 61, 1);
}

TEST_F(PaintBoardTest, IsPaintedWhereItsMaskIsLight) {
  EXPECT_TRUE(board.is_paintable({50, 49}));
  for (const math::Point2<int> point : {math::Point2<int>{50, 50}, {-1, 10}, {100, 10}})
    EXPECT_FALSE(board.is_paintable(point));
  // A brush of size 10 at height 48 reaches beyond row 50, but the paint has to stop at row 49.
  stroke(red, 48);
  EXPECT_EQ(pixel(50, 49), 0x64FF0000u);
  EXPECT_EQ(pixel(50, 50), 0u);
  stroke(red, 90);
  EXPECT_EQ(pixel(50, 90), 0u);
  // A board without a mask takes no paint anywhere.
  EXPECT_FALSE(PaintBoard({100, 100}, nullptr).is_paintable({50, 10}));
}

}  // namespace
}  // namespace zarno::game::gui
