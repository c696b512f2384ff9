/*
 * Checks a four-cornered patch on which a picture lies in perspective. Points of the picture,
 * given as shares from 0 to 1, are mapped into the patch, and the corners are then changed through
 * size, pivot, scale, angle and the movement of single sides. A scale that would reach the horizon
 * has to be refused without a trace, while a side that is moved too far stops just short.
 */
#include "logic/places/place_quad.h"

#include <gmock/gmock.h>

#include <cmath>
#include <limits>
#include <numbers>

namespace zarno::game::logic {
namespace {

using Point = math::Point2<float>;
using Corners = std::array<Point, 4>;

MATCHER_P(IsNear, expected, "") {
  return std::abs(arg.x - expected.x) < 0.01f && std::abs(arg.y - expected.y) < 0.01f;
}

void expect_corners(const Corners& corners, const Corners& expected) {
  for (int i = 0; i < 4; ++i) EXPECT_THAT(corners[i], IsNear(expected[i])) << "corner " << i;
}

// A floor that runs away from the eye.
constexpr Corners floor_corners{{{-30, -40}, {30, -40}, {60, 40}, {-60, 40}}};

TEST(PlaceQuad, ThePicturesPointsLieInPerspective) {
  // The corners go round from the upper left, with y growing downwards. The floor's diagonals
  // cross a third of the way down, at -40 + 80 / 3. With three corners on a line there's no
  // perspective to follow, and (5, 5) is the middle between the second corner and the fourth.
  const struct {
    const char* what;
    Corners corners;
    float angle;
    Point point, expected;
  } cases[] = {
      {"middle of a plain quad", PlaceQuad().corners, 0, {0.5f, 0.5f}, {0, 0}},
      {"its corner", PlaceQuad().corners, 0, {0, 0}, {-64, -64}},
      {"beyond its edge", PlaceQuad().corners, 0, {1.5f, 0}, {128, -64}},
      {"a quarter turn", PlaceQuad().corners, std::numbers::pi_v<float> / 2, {0, 0}, {-64, 64}},
      // The diagonals cross in the middle of the picture.
      {"middle of the floor", floor_corners, 0, {0.5f, 0.5f}, {0, -40 + 80.0f / 3}},
      {"its front corner", floor_corners, 0, {1, 1}, {60, 40}},
      {"corners on a line", {{{0, 0}, {10, 0}, {20, 0}, {0, 10}}}, 0, {0.5f, 0.5f}, {5, 5}},
  };
  for (const auto& [what, corners, angle, point, expected] : cases) {
    SCOPED_TRACE(what);
    PlaceQuad quad;
    quad.corners = corners;
    quad.angle = angle;
    EXPECT_THAT(quad.map_point(point, 128, 128), IsNear(expected));
  }
}

TEST(PlaceQuad, TheCornersFollowThePicture) {
  PlaceQuad quad;
  quad.set_dimensions({200, 100}, {0, 0});
  expect_corners(quad.corners, {{{0, 0}, {200, 0}, {200, 100}, {0, 100}}});

  EXPECT_TRUE(quad.set_scale(2));
  expect_corners(quad.corners, {{{0, 0}, {400, 0}, {400, 200}, {0, 200}}});
  EXPECT_TRUE(quad.set_scale(1));

  quad.set_dimensions({200, 100}, {0.5f, 0.5f});
  EXPECT_TRUE(quad.set_angle(std::numbers::pi_v<float> / 2));
  // The list still starts at the upper left; the patch is now 100 wide and 200 high.
  expect_corners(quad.corners, {{{-50, -100}, {50, -100}, {50, 100}, {-50, 100}}});

  // A picture that is missing has no size.
  const PlaceQuad before = quad;
  // If this pivot got into the quad, the comparison below would fail, since NaN equals nothing,
  // not even itself.
  quad.set_dimensions({0, 0}, {std::numeric_limits<float>::quiet_NaN(), 0});
  EXPECT_EQ(quad, before);
}

TEST(PlaceQuad, GrowsInPerspectiveUntilItWouldReachTheHorizon) {
  PlaceQuad quad;
  quad.corners = {{{-50, -40}, {50, -40}, {60, 40}, {-60, 40}}};
  const Point old_middle = quad.map_point({0.5f, 0.5f}, 128, 128);
  EXPECT_TRUE(quad.set_scale(1.25f));
  EXPECT_THAT(quad.map_point({0.5f, 0.5f}, 128, 128), IsNear(old_middle));
  // Growing about the middle adds 0.125 of the old size at both ends, so the old corner lies at
  // 0.125 / 1.25 = 0.1.
  EXPECT_THAT(quad.map_point({0.1f, 0.1f}, 128, 128), IsNear(Point{-50, -40}));

  const PlaceQuad before = quad;
  EXPECT_FALSE(quad.set_scale(20));
  EXPECT_FALSE(quad.set_scale(0.001f)) << "its sides would be shorter than a pixel";
  EXPECT_EQ(quad, before);

  // It only moves to the new pivot, and remembers the picture.
  quad.set_dimensions({12800, 12800}, {1, 1});
  EXPECT_THAT(quad.map_point({1, 1}, 128, 128), IsNear(old_middle));
  EXPECT_EQ(quad.size, (math::Dimensions2<float>{12800, 12800}));
}

TEST(PlaceQuad, SidesAreMovedAndStretchedAlongThemselves) {
  const struct {
    const char* what;
    void (PlaceQuad::*move)(int, float);
    Corners corners;
    int edge;
    float distance;
    Corners expected;
  } cases[] = {
      {"right side up",
       &PlaceQuad::shift_edge,
       PlaceQuad().corners,
       1,
       10,
       {{{-64, -64}, {64, -74}, {64, 54}, {-64, 64}}}},
      {"top made longer",
       &PlaceQuad::skew_edge,
       PlaceQuad().corners,
       0,
       10,
       {{{-74, -64}, {74, -64}, {64, 64}, {-64, 64}}}},
      {"top made as short as can be",
       &PlaceQuad::skew_edge,
       PlaceQuad().corners,
       0,
       -100,
       {{{-0.5f, -64}, {0.5f, -64}, {64, 64}, {-64, 64}}}},
      // Its line and that of the left side meet at (0, -100).
      {"up to the vanishing point",
       &PlaceQuad::shift_edge,
       {{{0, -50}, {50, -100}, {100, -100}, {0, 0}}},
       1,
       1000,
       {{{0, -50}, {1, -100}, {2, -100}, {0, 0}}}},
  };
  // Edge 0 is the top and 1 the right side. The top can shrink to a length of 1, from -0.5 to 0.5.
  // In the last case the ends lie 50 and 100 from the vanishing point and stop at 1 and 2, still
  // in the same ratio.
  for (const auto& [what, move, corners, edge, distance, expected] : cases) {
    SCOPED_TRACE(what);
    PlaceQuad quad;
    quad.corners = corners;
    (quad.*move)(edge, distance);
    expect_corners(quad.corners, expected);
  }
}

TEST(PlaceQuad, LinesBetweenItsSidesLeadAwayFromWhereTheyMeet) {
  PlaceQuad quad;
  quad.corners = floor_corners;  // its left and right side meet at (0, -120)
  EXPECT_THAT(quad.line_through(1, {0, 0}).direction, IsNear(Point{0, 1}));
  // From (0, -120) to the point it is (-30, 40), 50 long, which gives (-0.6, 0.8).
  EXPECT_THAT(quad.line_through(1, {-30, -80}).direction, IsNear(Point{-0.6f, 0.8f}));
  // Top and bottom are parallel, so the direction is theirs.
  EXPECT_THAT(quad.line_through(0, {0, 0}).direction, IsNear(Point{1, 0}));
}

}  // namespace
}  // namespace zarno::game::logic
