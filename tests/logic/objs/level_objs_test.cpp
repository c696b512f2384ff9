/*
 * Tests lamps, a thing kept in a drawer, an animated tree, a clock built from parts, scrolling
 * planes and the windows of a level. The object tests first add data and places to a TestLevel and
 * then call start; after that, clicks and update drive the game, and items are put straight into
 * the campaign. The tests of planes and windows need no level and check plain geometry.
 */
#include <gtest/gtest.h>

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/game/scene.h"
#include "logic/objs/animated_obj.h"
#include "logic/objs/compound_obj.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/saved_classes.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

using Point = math::Point2<float>;

TEST(MaterialObj, LampsAreLitAndPutOut) {
  TestLevel level;
  level.add_static_obj_data("match");
  level.objs_data.data().presentations["match.png"]->keys = {"fire"};
  // The lamps are clicked in this order and share one match. The switch lamp asks for no key and
  // leaves it, the candle uses it up, and the second candle finds none.
  const struct {
    const char* name;
    std::string turn_on_obj_key;
    bool turn_off_available;
    std::vector<bool> lit_after_clicks;
    int matches_left;
  } lamps[] = {
      {"switch_lamp", "", true, {true, false, true}, 1},
      {"candle", "fire", false, {true, true}, 0},
      {"second_candle", "fire", false, {false}, 0},
  };
  for (const auto& lamp : lamps) {
    level.add_static_obj_data(lamp.name);
    PresentationData::LightSource light;
    light.turn_on_obj_key = lamp.turn_on_obj_key;
    light.turn_off_available = lamp.turn_off_available;
    level.objs_data.data().presentations[std::string(lamp.name) + ".png"]->light_source = light;
    level.add_place(lamp.name, {0, 0});
  }
  level.start();
  level.creator.campaign.items = {{"match", 1}};
  for (const auto& lamp : lamps) {
    const auto obj = level.obj(lamp.name);
    bool was_lit = false;
    for (const bool lit : lamp.lit_after_clicks) {
      // A click counts as used just when it changes the light: the burning candle can't be put
      // out, so its second click returns false.
      EXPECT_EQ(obj->on_click(), lit != was_lit) << lamp.name;
      EXPECT_EQ(obj->is_lit(), lit) << lamp.name;
      was_lit = lit;
    }
    EXPECT_EQ(level.creator.campaign.items.size(), static_cast<std::size_t>(lamp.matches_left));
  }
}

TEST(MaterialObj, MovesWithWhatItStandsIn) {
  TestLevel level(R"(
    <dyn_obj0 id="drawer"><name value="drawer"/>
      <state0 plane_index="0" position="0;0" level="0"><presentation file_name="shut.png"/></state0>
      <state1 plane_index="0" position="0;50" level="0"><presentation file_name="open.png"/></state1>
    </dyn_obj0>)");
  level.add_static_obj_data("sock");
  Place& place = level.add_place("sock", {10, 10});
  // The place gets a position for each of the drawer's two states: hidden in the first, 50 pixels
  // lower in the second.
  place.link_dyn_obj("drawer", 2);
  place.positions[0].visible = false;
  place.positions[1].position = {10, 60};
  level.start();

  const auto sock = level.obj("sock");
  level.game.update(0.1f);
  EXPECT_FALSE(sock->position().visible);
  level.game.dyn_obj_at(0)->on_click();
  level.game.update(0.1f);
  EXPECT_TRUE(sock->position().visible);
  // The place's position already holds for the scene: it is 10;60, not 10;110 with the drawer's
  // own 50 added.
  EXPECT_EQ(sock->position().position, (Point{10, 60}));
  EXPECT_EQ(scene_point(level.game, current_place_position(place, level.game)), (Point{10, 60}));
}

TEST(AnimatedObj, LeavesOneThingBehindInEachState) {
  TestLevel level;
  level.add_static_obj_data("nut");
  AnimatedObjData::State full, empty;
  full.presentation = "full.png";
  full.animation = "shake.png";
  full.animation_time = 1;
  full.obj_new_name = "nut";
  full.obj_new_position_delta = {5, 80};
  full.obj_new_limitation = AnimatedObjData::State::Limitation::disable_parent;
  empty.presentation = "empty.png";
  empty.animation = "shake.png";
  level.add_obj_data<AnimatedObjData>("tree").states.list = {full, empty};
  level.add_place("tree", {100, 100});
  level.start();

  EXPECT_EQ(level.obj("tree")->presentation_curr_name(), "full.png");
  EXPECT_TRUE(level.obj("tree")->on_click());
  level.game.update(0.5f);
  register_saved_classes();
  io::MemBuf bytes;
  // The temporary stream is destroyed at the end of this statement, so it is finished before the
  // bytes are read.
  level.game.save(*std::make_unique<io::OStream>(bytes));
  io::IStream saved(bytes);
  level.game.init(level.creator, &saved);
  const auto tree = level.obj("tree");
  EXPECT_EQ(tree->presentation_curr_name(), "") << "the play field shows the animation";
  EXPECT_FALSE(tree->on_click()) << "while it shakes";
  // Half a second had passed before saving, so 0.6 more goes beyond the animation's one second; an
  // animation begun anew would still be running.
  level.game.update(0.6f);
  EXPECT_EQ(tree->presentation_curr_name(), "empty.png");

  {
    const auto nut = level.obj("nut");
    EXPECT_EQ(nut->position().position, (Point{105, 180}));
    EXPECT_EQ(nut->position().level, tree->position().level + 1);
    EXPECT_FALSE(tree->on_click()) << "before the nut is taken";
    level.game.take_obj(*nut);
  }
  level.game.update(0.1f);

  // Two more animations end with the bare tree as the only object, so the nut is made once and not
  // on each round.
  for (int clicks = 0; clicks < 2; ++clicks) {
    EXPECT_TRUE(tree->on_click());
    level.game.update(1.1f);
  }
  EXPECT_EQ(tree->presentation_curr_name(), "empty.png");
  EXPECT_EQ(level.game.objs().size(), 1u) << "the full tree has lost its nut already";
}

TEST(CompoundObj, TakesItsPartsInTheirOrder) {
  TestLevel level;
  auto& data = level.add_obj_data<CompoundObjData>("clock");
  data.presentation = "bare.png";
  data.states = {{"wheel", "with_wheel.png"}, {"hand", "whole.png"}};
  level.add_place("clock", {0, 0});
  level.start();
  const auto clock = level.obj("clock");
  const auto click_with = [&](const char* item) {
    level.creator.campaign.items = {{item, 1}};
    // Kept apart from the pair, since the order in which arguments are evaluated is not fixed and
    // the name must be read after the click.
    const bool used = clock->on_click();
    return std::pair(used, clock->presentation_curr_name());
  };
  EXPECT_EQ(click_with("hand"), std::pair(false, std::string("bare.png")));
  EXPECT_EQ(click_with("wheel"), std::pair(true, std::string("with_wheel.png")));
  EXPECT_EQ(click_with("hand"), std::pair(true, std::string("whole.png")));
  EXPECT_EQ(click_with("hand"), std::pair(false, std::string("whole.png")));
}

TEST(Planes, FarOnesMoveSlowerAndTheViewStopsAtTheEdge) {
  // The offsets follow from a view 1024 wide. The first plane can move by 1024 and starts in the
  // middle at -512, so 100 gives -612; the second can move by 512, half as far, and gets -306. If
  // the first has no room to move, the other rests in its middle at -256.
  const struct {
    std::vector<math::Dimensions2<float>> sizes;
    float dx;
    std::vector<float> offsets;
  } cases[] = {
      {{{2048, 768}, {1536, 768}, {1024, 768}}, 100, {-612, -306, 0}},
      {{{2048, 768}, {1536, 768}, {1024, 768}}, 5000, {-1024, -512, 0}},
      {{{2048, 768}, {1536, 768}, {1024, 768}}, -5000, {0, 0, 0}},
      {{{1024, 768}, {1536, 768}}, 100, {0, -256}},
  };
  for (const auto& [sizes, dx, offsets] : cases) {
    Planes planes(sizes);
    planes.scroll(dx);
    for (int i = 0; i < planes.size(); ++i) EXPECT_EQ(planes.at(i)->offset().x, offsets[i]) << "plane " << i;
  }
}

TEST(LevelWindows, TheFirstThatHasAPointCounts) {
  const LevelWindows windows({{{0, 0}, {500, 700}}, {{500, 0}, {500, 700}}});
  // x = 500 lies in both windows and the first wins. As edges count, the second window ends at
  // 1000, and 1001 is outside.
  EXPECT_EQ(windows.index_at({500, 700}), 0) << "its edges belong to it";
  EXPECT_EQ(windows.index_at({501, 0}), 1);
  EXPECT_EQ(windows.index_at({1001, 0}), -1);
  EXPECT_EQ(windows.at(1)->to_local({510, 20}), (Point{10, 20}));
  EXPECT_EQ(windows.at(2), nullptr);
}

}  // namespace
}  // namespace zarno::game::logic
