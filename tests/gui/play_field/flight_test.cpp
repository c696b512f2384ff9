/*
 * Checks how ghosts fly: SmoothMovement by itself first, then a Ghost that changes its picture,
 * grows, rests and hurries. Nothing here needs a screen or a level. The tests move the flight on
 * by small steps or spans of time and measure the way between two positions, or count the pixels
 * that the ghost covers.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "gui/play_field/ghosts/ghost.h"

namespace zarno::game::gui {
namespace {

using math::Point2;

constexpr float step = 0.033f;
const FlightArea panel(math::Rect2<int>{0, 0, 200, 100});

float distance(Point2<float> a, Point2<float> b) {
  return std::hypot(a.x - b.x, a.y - b.y);
}

TEST(SmoothMovementTest, FliesEvenlyWithoutSharpTurnsAndStopsWhereItIsSent) {
  SmoothMovement movement;
  movement.set_area(FlightArea(math::Rect2<int>{0, 0, 800, 600}), {100, 100});
  movement.set_position({-50, 300});
  movement.set_points(4);
  Point2<float> before = movement.position();
  math::Vector2<float> heading{};
  int sharp_turns = 0;
  for (int i = 0; i < 3000; ++i) {
    movement.fly(5);
    const math::Vector2<float> way = movement.position() - before;
    EXPECT_LT(std::hypot(way.x, way.y), 5.1f);
    // A negative product means a turn of more than 90 degrees within one step. The first step
    // can't count, since the heading is still zero.
    sharp_turns += way.x * heading.x + way.y * heading.y < 0;
    heading = way;
    before = movement.position();
  }
  EXPECT_LT(sharp_turns, 8) << "on some thirty curves";
  // The goal lies below the area, which ends at 600, so a flight on order may leave it. The 400
  // steps of 5 allow a way of 2000 pixels.
  movement.fly_to({400, 700});
  for (int i = 0; i < 400 && !movement.arrived(); ++i) movement.fly(5);
  EXPECT_TRUE(movement.arrived());
  // The comparison is exact: the last step must end on the goal and not fly past it.
  EXPECT_EQ(movement.position(), (Point2<float>{400, 700}));
}

TEST(GhostTest, KeepsItsSizeWithANewPictureAndGrowsIntoIt) {
  Ghost ghost(1);
  EXPECT_TRUE(ghost.gone());
  ghost.set_picture(std::make_shared<Plim::MemoryImage>(20, 20), 0, panel);
  // A ghost without a picture has no size to grow from, so the first one counts as grown at once.
  EXPECT_TRUE(ghost.is_grown());
  auto white = std::make_shared<Plim::MemoryImage>(40, 40);
  white->FillArea(white->Bounds(), Plim::white);
  ghost.set_picture(white, 0, panel);
  const auto drawn_size = [&] {
    // The frame is 20 pixels larger than the panel on each side, so that a ghost at the edge is
    // counted in full.
    Plim::MemoryImage frame(240, 140);
    Plim::Graphics pen(frame);
    pen.Offset(20, 20);
    ghost.draw(pen);
    int count = 0;
    for (int i = 0; i < 240 * 140; ++i) count += std::as_const(frame).PixelBits()[i] >> 24 > 127;
    // The root of the area is the side of the square, and it stays the same if the ghost is
    // turned.
    return std::sqrt(static_cast<float>(count));
  };
  EXPECT_NEAR(drawn_size(), 20, 1);
  // Growing takes a second: halfway from 20 to 40 the side is 30, and after 1.1 seconds it is 40.
  ghost.update(0.5f);
  EXPECT_FALSE(ghost.is_grown());
  EXPECT_NEAR(drawn_size(), 30, 1);
  ghost.update(0.6f);
  EXPECT_TRUE(ghost.is_grown());
  EXPECT_NEAR(drawn_size(), 40, 1);

  // One that is too large for its area becomes half as large as that.
  ghost.set_picture(std::make_shared<Plim::MemoryImage>(400, 50), 0, panel);
  EXPECT_EQ(ghost.picture()->CellWidth(), 100);
}

TEST(GhostTest, RestsUnlessItIsInHaste) {
  Ghost ghost(1);
  ghost.set_picture(std::make_shared<Plim::MemoryImage>(20, 20), 0, panel);
  ghost.set_motion({.speed = 60, .shortest_rest = 1, .longest_rest = 1, .points = 2});
  // The way of a minute.
  const auto way = [&] {
    float sum = 0;
    for (float time = 0; time < 60; time += step) {
      const Point2<float> before = ghost.position();
      ghost.update(step);
      sum += distance(before, ghost.position());
    }
    return sum;
  };
  // Without rests a minute at a speed of 60 would make 3600 pixels; a way clearly below that shows
  // that it rests.
  EXPECT_LT(way(), 3000);
  ghost.set_haste(2);
  // Haste is added to the usual speed, 1 + 2 = 3 times 60, and leaves no rests. The tolerance
  // covers what the steps cut off on curves.
  EXPECT_NEAR(way(), 60 * 60 * 3, 400);
  ghost.set_haste(0);
  EXPECT_LT(way(), 3000);
}

}  // namespace
}  // namespace zarno::game::gui
