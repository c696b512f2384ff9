#include "gui/effects/brush_stroke.h"

#include <gtest/gtest.h>

#include <cmath>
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
  const struct { float distance, alpha; } cases[] = {{0, 200}, {5, 200}, {7.5f, 150}, {10, 0}, {10.1f, 0}};
  for (const auto& [distance, alpha] : cases) EXPECT_EQ(brush.alpha_at(distance), alpha) << distance;
  const BrushParams hard{20, 255, 0};
  EXPECT_EQ(hard.alpha_at(10), 255);
  EXPECT_EQ(hard.alpha_at(10.01f), 0);
}

TEST(BrushStroke, CoversItsWayInEveryDirection) {
  const BrushParams brush{10, 255, 0};
  for (int y = 10; y <= 50; y += 4) {
    for (int x = 10; x <= 50; x += 4) {
      const auto pixels = stroke(brush, {30, 30}, {x, y});
      for (int part = 0; part <= 8; ++part) {
        const Point2<int> middle{30 + (x - 30) * part / 8, 30 + (y - 30) * part / 8};
        EXPECT_TRUE(pixels.contains(static_cast<std::size_t>(middle.y) * 60 + middle.x)) << x << " " << y;
      }
      const double length = std::hypot(x - 30, y - 30);
      const double area = 10 * length + 3.14159 * 25;
      EXPECT_NEAR(static_cast<double>(pixels.size()), area, area * 0.12 + 6) << x << " " << y;
    }
  }
}

TEST(BrushStroke, StaysInThePicture) {
  const BrushParams brush{20, 255, 0};
  EXPECT_EQ(stroke(brush, {0, 0}, {0, 0}).rbegin()->first, 10u * 60);
  EXPECT_TRUE(stroke(brush, {-1000000, -1000000}, {-999000, 1000000}).empty());
  EXPECT_EQ(stroke(brush, {-1000000, 30}, {1000000, 30}).size(), 21u * 60);
}

}  // namespace
}  // namespace zarno::game::gui
