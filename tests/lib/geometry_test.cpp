/*
 * Checks that a rectangle covers its left and top edges but not its right and bottom ones.
 */
#include "lib/math/geometry.h"

#include <gtest/gtest.h>

namespace zarno::math {
namespace {

TEST(Rect2, ItsRightAndBottomEdgesLieOutside) {
  const Rect2<int> rect{10, 20, 15, 30};
  EXPECT_TRUE(rect.contains({10, 20}));
  EXPECT_TRUE(rect.contains({14, 29}));
  EXPECT_FALSE(rect.contains({15, 25}));
  EXPECT_FALSE(rect.contains({12, 30}));
  // The halves are cut off: (10 + 15) / 2 gives 12.
  EXPECT_EQ(rect.center(), (Point2<int>{12, 25}));
  // Column 14 and row 20 are shared, which is enough.
  EXPECT_TRUE(rect.overlaps({14, 0, 100, 21}));
  EXPECT_FALSE(rect.overlaps({15, 20, 20, 30}));
}

}  // namespace
}  // namespace zarno::math
