/*
 * Checks the effects that play over the scene: the fading of a taken object, the stars before an
 * object opens, the lights of a tip, and the spreading of places along outlines. The fixture
 * builds a level with one red box and moves time by hand: wait() updates the game and then the
 * renderers, and paint() draws them on a black frame. The tests then read the red part of single
 * pixels, where 0 means that nothing was drawn.
 */
#include "gui/play_field/renderers/effects.h"

#include "gui/play_field/renderers/stars.h"
#include "small_scene.h"

namespace zarno::game::gui {
namespace {

using logic::GameActionId;

// A red box of 20 by 20 is seen at (100, 100), in a scene that is wider than the screen by 100 pixels on each
// side. Stars are small and white.
class EffectsTest : public SmallScene {
 protected:
  EffectsTest() {
    save("star", plain_picture(4, 4, Plim::white));
    vantel::skin().load_resources("Stars");
    std::string description = *platform::read_file(scene.creator.level + ".xml");
    const std::string plane = "<plane0 dimensions=\"";
    // This overwrites the first four characters of the plane's dimensions, so the width there must
    // have four digits. 1024 + 2 * 100 = 1224 gives the margins, and the file must be changed
    // before start().
    description.replace(description.find(plane) + plane.size(), 4, "1224");
    platform::replace_file(scene.creator.level + ".xml", description);
    // The view begins 100 pixels into the scene, so x = 200 in the scene is x = 100 on the screen.
    add_thing("box", plain_picture(20, 20, {200, 0, 0}), {200, 100});
    start();
    look();
  }

  // The box must still have its renderer here: after clear() there is none to find.
  ObjRenderer& box() { return dynamic_cast<ObjRenderer&>(*level->renderers().find(*scene.obj("box"))); }
  std::uint32_t red(int x, int y) const { return pixel(x, y) >> 16 & 255; }
  void paint() {
    frame.FillArea(frame.Bounds(), {0, 0, 0});
    level->renderers().draw(Plim::Graphics(frame), scene.game, level->lighting());
  }
  void look() { level->renderers().update(scene.game); }
  void wait(float seconds) {
    // The game goes first, since the renderers take their time from it. Rounding may add one more
    // step of 0.05.
    for (; seconds > 0; seconds -= 0.05f) {
      scene.game.update(0.05f);
      look();
    }
  }
  bool level_may_end() {
    logic::GameActionData_Bool may_end{true};
    // The question starts as true, and whoever listens may turn the value to false, as a running
    // effect does.
    level->sender.send<GameActionId::level_may_end>(may_end);
    return may_end.value;
  }
};

TEST_F(EffectsTest, ATakenObjectFadesWhereItWas) {
  // The effect is made from the box's renderer, so it has to be added before the box is taken.
  level->renderers().add(make_take_obj_renderer(scene.game, box()));
  scene.game.take_obj(*scene.obj("box"));
  wait(0.5f);
  paint();
  // After half a second about half of the red of 200 is left. The pixel at x = 99 lies just
  // outside the box, so only a star can make it brighter.
  const std::uint32_t faded = red(110, 110);
  EXPECT_GT(faded, 80u);
  EXPECT_LT(faded, 120u);
  EXPECT_GT(red(99, 110), faded) << "no star at the edge";
  EXPECT_FALSE(level_may_end());

  // The fading picture belongs to the scene and not to the screen: it must move from x = 110 to x
  // = 60.
  scene.game.scroll_planes(50);
  look();
  paint();
  EXPECT_EQ(red(110, 110), 0u);
  EXPECT_EQ(red(60, 110), faded);

  wait(0.7f);
  paint();
  EXPECT_EQ(red(60, 110), 0u);
  EXPECT_TRUE(level_may_end());
}

// What the callback does may change everything on the play field.
TEST_F(EffectsTest, AnObjectOpensOnceWhenItsStarsAreGone) {
  int opened = 0;
  const auto open = [&] {
    level->renderers().add(make_open_obj_renderer(scene.game, box(), [&] {
      ++opened;
      // This removes the very renderer that is calling, which must bear that and not call again.
      level->renderers().clear();
    }));
  };
  open();
  wait(0.8f);
  EXPECT_EQ(opened, 0);
  level->renderers().clear();
  EXPECT_EQ(opened, 0) << "it opened when the level ended";

  // clear() has removed the box's renderer too, and open() needs it, so the level is started anew.
  scene.start(*level);
  look();
  open();
  wait(3);
  EXPECT_EQ(opened, 1);
}

TEST_F(EffectsTest, ATipShinesThreeTimesAndEndsWithItsObject) {
  const auto shines = [&] {
    paint();
    return red(97, 110) != 0;
  };
  const math::Rect2<int> screen{0, 0, 1024, 768};
  box().start_tip_lights(level->renderers(), screen);
  int flashes = 0;
  for (bool shone = false; scene.game.play_time() < 5; wait(0.05f)) {
    // Only a change from dark to shining counts, so a flash that lasts several steps is counted
    // once. The pixel at x = 97 is 3 pixels to the left of the box, where only stars can be.
    flashes += shines() && !shone;
    shone = shines();
  }
  EXPECT_EQ(flashes, 3);

  box().start_tip_lights(level->renderers(), screen);
  wait(0.3f);
  EXPECT_TRUE(shines());
  scene.game.take_obj(*scene.obj("box"));
  wait(0.1f);
  EXPECT_FALSE(shines());
}

TEST(OutlinePlaces, AreSpreadOverAllOutlines) {
  // The way around a line goes there and back: 100 and 300 pixels. A single pixel has none.
  Plim::MemoryImage picture(400, 9);
  picture.FillArea({0, 0, 51, 1}, Plim::white);
  picture.FillArea({100, 8, 151, 1}, Plim::white);
  picture.FillArea({300, 0, 1, 1}, Plim::white);
  const auto count = [&](float interval, unsigned most) {
    return places_on_outlines(picture, 1, interval, most).size();
  };
  EXPECT_NEAR(count(1, 1000), 400, 2);
  // The lines are 100 and 300 pixels around, which gives 0.99 and 2.97 intervals; rounding down
  // would lose places, but 1 + 3 are expected.
  EXPECT_EQ(count(101, 1000), 4u);
  EXPECT_NEAR(count(1, 40), 40, 1);
  // However long the interval, each line keeps one place, and the single pixel gets none.
  EXPECT_EQ(count(1000, 40), 2u);
}

}  // namespace
}  // namespace zarno::game::gui
