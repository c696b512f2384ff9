/*
 * Checks the arithmetic that fits a 1024 x 768 design into windows and windows into a desktop,
 * with plain numbers and no screen.
 */
#include "platform/window_geometry.h"

#include <gmock/gmock.h>

namespace platform {
namespace {

using ::testing::FieldsAre;

TEST(WindowGeometryTest, EveryDesignPointIsFoundAgain) {
  for (const Point window : {Point{1024, 768}, Point{1920, 1080}, Point{1080, 1920}, Point{1111, 999}}) {
    const Box picture = letterbox(window, {1024, 768});
    // The range runs past the picture at both ends, so points outside it must come back too.
    for (int i = -50; i < 1100; ++i) {
      const Point found = to_design(to_window({i, i}, picture, {1024, 768}), picture, {1024, 768});
      ASSERT_THAT(found, FieldsAre(i, i)) << window.x;
    }
  }
}

TEST(WindowGeometryTest, AWindowIsPlacedInsideTheWorkArea) {
  const Box area{100, 30, 1600, 1000};
  struct Case {
    std::optional<Point> wanted;
    int x, y;
  };
  // The free space is 576 by 232, so the default is 100 + 288 and 30 + 88. Positions too far out
  // stop 4 short of the edge: 1700 - 1024 - 4 = 672.
  const Case cases[] = {
      {{}, 388, 118},  // 38.2 % of the free height above
      {Point{300, 200}, 300, 200},
      {Point{-500, 0}, 104, 34},
      {Point{5000, 5000}, 672, 258},
  };
  for (const Case& example : cases)
    EXPECT_THAT(place_window(area, {1024, 768}, example.wanted), FieldsAre(example.x, example.y));
}

TEST(WindowGeometryTest, ASmallDesktopGetsASmallerWindowOfTheSameAspect) {
  EXPECT_THAT(fitting_size({0, 0, 1280, 1024}, {1024, 768}), FieldsAre(1024, 768));
  EXPECT_THAT(fitting_size({0, 0, 1366, 768}, {1024, 768}), FieldsAre(960, 720));
}

}  // namespace
}  // namespace platform
