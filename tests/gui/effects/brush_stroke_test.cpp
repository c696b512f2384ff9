/*
 * Checks how strong a brush is at a distance from its line and which pixels a stroke touches.
 * stroke() collects what paint_stroke reports, keyed by row * 60 + column, and fails if a pixel
 * comes twice.
 */
#include "gui/effects/brush_stroke.h"

#include <gtest/gtest.h>

#include <map>

namespace zarno::game::gui {
namespace {

using math::Point2;

// Alpha by place in a picture of 60 x 60 pixels.
std::map<std::size_t, int> stroke(const BrushParams& brush, Point2<int> from, Point2<int> to) {
  std::map<std::size_t, int> pixels;
  paint_stroke(brush, from, to, {60, 60}, [&](std::size_t place, int alpha) {
    EXPECT_TRUE(pixels.emplace(place, alpha).second) << "painted twice";
  });
  return pixels;
}

TEST(BrushStroke, FadesTowardsItsRim) {
  const BrushParams brush{20, 200, 5};
  // The radius is 10 and the outer 5 fade. Halfway through them, at 7.5, a quarter is lost and not
  // half: 200 * (1 - 0.5 * 0.5) = 150.
  const struct { float distance, alpha; } cases[] = {{0, 200}, {5, 200}, {7.5f, 150}, {10, 0}, {10.1f, 0}};
  for (const auto& [distance, alpha] : cases) EXPECT_EQ(brush.alpha_at(distance), alpha) << distance;
  const BrushParams hard{20, 255, 0};
  EXPECT_EQ(hard.alpha_at(10), 255);
  EXPECT_EQ(hard.alpha_at(10.01f), 0);
}

TEST(BrushStroke, TouchesAllThatIsNearItsWay) {
  const BrushParams brush{9, 255, 3};
  const Point2<int> middle{30, 30};
  for (int y = 10; y <= 50; y += 3) {
    for (int x = 10; x <= 50; x += 3) {
      const auto pixels = stroke(brush, middle, {x, y});
      for (int place = 0; place < 60 * 60; ++place) {
        const float distance = distance_to_line({place % 60, place / 60}, middle, {x, y});
        // A pixel is painted exactly when its distance to the line leaves an alpha of at least 1.
        ASSERT_EQ(pixels.contains(place), brush.alpha_at(distance) >= 1) << x << ";" << y << " " << place;
      }
    }
  }
}

TEST(BrushStroke, StaysInThePicture) {
  const BrushParams brush{20, 255, 0};
  // The last pixel within 10 of the corner is at row 10, column 0.
  EXPECT_EQ(stroke(brush, {0, 0}, {0, 0}).rbegin()->first, 10u * 60);
  EXPECT_TRUE(stroke(brush, {-1000000, -1000000}, {-999000, 1000000}).empty());
  // Rows 20 to 40 lie within 10 of the line, however far outside its ends are.
  EXPECT_EQ(stroke(brush, {-1000000, 30}, {1000000, 30}).size(), 21u * 60);
}

}  // namespace
}  // namespace zarno::game::gui
