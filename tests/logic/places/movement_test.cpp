/*
 * Moves things along in time and checks where they are. A cubic curve is asked for values at given
 * times, a manager plays the curves of position and alpha as one movement, and an accelerated
 * motion is taken step by step to its target. Curve and manager are also sent through saved_copy
 * and must behave the same afterwards.
 */
#include <gmock/gmock.h>

#include "logic/places/accelerated_motion.h"
#include "logic/places/interpolators_manager.h"
#include "logic/saved_copy.h"

namespace zarno::game::logic {
namespace {

using testing::ElementsAre;
using testing::FloatEq;
using testing::FloatNear;
using Point = math::Vector2<float>;

std::vector<float> values(g::CubicInterpolator<float> curve, const std::vector<float>& times) {
  std::vector<float> values;
  for (const float time : times) values.push_back(curve.value(time));
  return values;
}

TEST(CubicInterpolator, GoesSmoothlyThroughItsKeys) {
  g::CubicInterpolator<float> curve;
  curve.set_end_tangents(0, 0);
  curve.add_key(10, 2);  // in any order
  curve.add_key(0, 0);
  // The value comes first in add_key, then the time. A quarter of the way, 3 * 0.25^2 - 2 * 0.25^3
  // = 0.15625 of the 10 is covered; outside the keys the end values hold.
  EXPECT_THAT(values(curve, {-1, 0, 0.5f, 1, 2, 3}), ElementsAre(0, 0, FloatEq(1.5625f), FloatEq(5), 10, 10));

  // The middle key's slope becomes the mean of the steps beside it, (10 - 16) / 2 = -3, and
  // halfway an eighth of it counts.
  curve.add_key(-6, 4);
  EXPECT_THAT(values(curve, {0, 1, 2, 3, 4}),
              ElementsAre(0, FloatEq(5 + 0.125f * 3), 10, FloatEq(2 - 0.125f * 3), -6));

  // Bias looks back, tension slows down, continuity parts the way in from the way out.
  const struct {
    g::CurveShape shape;
    float before, after;
  } shapes[] = {{{1, 0, 0}, 5 - 0.125f * 10, 2 + 0.125f * 10},
                {{0, 1, 0}, 5, 2},
                {{0, 0, 1}, 5 - 0.125f * 10, 2 - 0.125f * 16}};
  for (const auto& [shape, before, after] : shapes) {
    curve.set_shape(shape);
    EXPECT_THAT(values(curve, {1, 3}), ElementsAre(FloatEq(before), FloatEq(after)));
  }

  EXPECT_EQ(values(saved_copy(curve), {0.3f, 2.7f}), values(curve, {0.3f, 2.7f}));
}

TEST(InterpolatorsManager, PlaysAMovementAndGoesOnAfterLoading) {
  InterpolatorsManager manager;
  EXPECT_TRUE(manager.finished());

  MovementData movement;
  movement.positions = {{0, {100, 50}}, {2, {200, 50}}};
  movement.alphas = {{1, 0}, {3, -1}};
  manager.set_movement(movement);
  EXPECT_EQ(manager.position(), (Point{100, 50}));
  manager.update(1);
  EXPECT_EQ(manager.position(), (Point{150, 50}));

  InterpolatorsManager loaded = saved_copy(manager);
  for (InterpolatorsManager* each : {&manager, &loaded}) {
    EXPECT_EQ(each->position(), (Point{150, 50}));
    each->update(1.5f);
    EXPECT_EQ(each->position(), (Point{200, 50}));
    // The time is 2.5, three quarters of the way from 1 to 3: 3 * 0.75^2 - 2 * 0.75^3 = 0.84375.
    EXPECT_THAT(each->alpha(), FloatNear(-0.84375f, 1e-5f));
    EXPECT_EQ(each->angle(), 0) << "the movement has no curve for it";
    // The position ended at 2, but the alpha runs until 3.
    EXPECT_FALSE(each->finished());
    each->update(1);
    EXPECT_TRUE(each->finished());
    EXPECT_THAT(each->alpha(), FloatNear(-0.84375f, 1e-5f)) << "what comes after the end changes nothing";
  }
}

TEST(AcceleratedMotion, StopsExactlyAtItsTarget) {
  const struct {
    float target, max_speed, deceleration;
    std::vector<float> positions;
  } cases[] = {
      {10, 2, 0, {1, 3, 5, 7, 9, 10}},
      {-10, 2, 0, {-1, -3, -5, -7, -9, -10}},
      {9, 100, 1, {1, 3, 6, 8, 9}},
      {0, 2, 0, {}},
  };
  // With a target of 9 and braking by 1 the steps are 1, 2, 3, 2, 1; without braking the last step
  // is cut to fit.
  for (const auto& [target, max_speed, deceleration, positions] : cases) {
    AcceleratedMotion motion;
    motion.start(0, target, 1, max_speed, deceleration);
    for (const float position : positions) {
      EXPECT_FALSE(motion.finished());
      motion.update(1);
      EXPECT_EQ(motion.position(), position);
    }
    EXPECT_TRUE(motion.finished());
  }
}

}  // namespace
}  // namespace zarno::game::logic
