/*
 * Tests how an object with several states, described in XML, gets from one state to the next: with
 * a key, through a mini-game, as a close-up and while it is disabled. The tests start a TestLevel,
 * click the object and let time pass with update, while the level's creator records actions and
 * holds effects back until finish_effects. Saved bytes can be loaded into a second game, so one
 * run is continued from several moments and put through the same final checks.
 */
#include "logic/objs/dynamic_obj.h"

#include <gmock/gmock.h>

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/saved_classes.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

using testing::Contains;
using testing::Not;
using Point = math::Point2<float>;

// A drawer that slides down by 100 pixels in two seconds.
constexpr const char* drawer_xml = R"(
  <dyn_obj0 id="drawer" locked="true" key_name="small_key" states_cyclic="false">
    <name value="drawer"/>
    <state0 plane_index="0" position="300;100" level="0">
      <presentation file_name="shut.png"/>
      <movement><positions><point0 time="0" value="300;100"/><point1 time="2" value="300;200"/></positions></movement>
    </state0>
    <state1 plane_index="0" position="300;200" level="0"><presentation file_name="open.png"/></state1>
  </dyn_obj0>)";

std::string saved(Game& game) {
  io::MemBuf bytes;
  io::OStream out(bytes);
  game.save(out);
  out.flush();
  return bytes.str();
}

// The same level on another day.
struct Continued {
  Continued(TestLevel& level, const std::string& bytes) : creator(level.objs_data) {
    creator.level = level.creator.level;
    io::MemBuf buffer(bytes);
    // The stream and its buffer end with this constructor, so init has to read all it needs before
    // it returns.
    io::IStream in(buffer);
    game.init(creator, &in);
  }

  HeadlessCreator creator;
  Game game;
};

// Two seconds pass; then it is open for good.
void expect_to_open(Game& game, HeadlessCreator& creator, float seconds_left) {
  const auto drawer = game.dyn_obj_at(0);
  creator.actions.clear();
  // Stops a quarter of a second before the end, while the state is still 0. A steady 50 pixels a
  // second would give 187.5 here; the check asks for more than 190.
  game.update(seconds_left - 0.25f);
  EXPECT_EQ(drawer->state_index(), 0);
  EXPECT_GT(drawer->position().position.y, 190);
  // The first half second runs past the end of the slide and the second goes on in the open state,
  // yet the change may be reported only once.
  game.update(0.5f);
  game.update(0.5f);
  EXPECT_EQ(drawer->presentation_curr_name(), "open.png");
  EXPECT_EQ(drawer->position().position, (Point{300, 200}));
  EXPECT_EQ(std::ranges::count(creator.actions, GameActionId::dyn_obj_state_changed), 1);
  EXPECT_FALSE(drawer->on_click());
}

TEST(DynamicObj, OpensWithItsKeyAndGoesOnWhereItWasSaved) {
  register_saved_classes();
  TestLevel level(drawer_xml);
  level.start();
  const auto drawer = level.game.dyn_obj_at(0);

  EXPECT_FALSE(drawer->on_click()) << "without its key";
  level.creator.campaign.items = {{"small_key", 1}};
  EXPECT_TRUE(drawer->on_click());
  EXPECT_TRUE(level.creator.campaign.items.empty());
  EXPECT_FALSE(drawer->on_click()) << "while the lock is being opened";

  // Saved while the lock's effect still runs. finish_effects is not called for this copy, yet it
  // has to open after the full two seconds, so a loaded game must not wait for the effect.
  Continued from_lock(level, saved(level.game));
  from_lock.game.update(0);
  level.creator.finish_effects();
  level.game.update(0);

  level.game.update(1);
  EXPECT_EQ(drawer->position().position, (Point{300, 150}));
  EXPECT_FALSE(drawer->on_click()) << "while it moves";
  Continued from_movement(level, saved(level.game));

  expect_to_open(level.game, level.creator, 1);
  expect_to_open(from_lock.game, from_lock.creator, 2);
  expect_to_open(from_movement.game, from_movement.creator, 1);
}

TEST(DynamicObj, HasItsNameFromFilesInWhichItsPlacementHasNone) {
  TestLevel level(drawer_xml);
  level.start();
  io::MemBuf bytes;
  io::OStream out(bytes);
  level.game.dyn_obj_at(0)->save(out);
  out.flush();
  std::string text = bytes.str();
  // A saved string is its length in four bytes, lowest first, and then its letters. The size is
  // given because the literal would otherwise end at its first zero byte.
  const std::string name("\6\0\0\0drawer", 10);
  const std::size_t own = text.find(name), in_placement = text.find(name, own + 1);
  // The first match, the object's own name, stays; the second becomes a length of zero, an empty
  // string.
  text.replace(in_placement, name.size(), 4, '\0');

  io::MemBuf changed(text);
  io::IStream in(changed);
  DynamicObj drawer;
  drawer.load(in);
  EXPECT_EQ(drawer.name(), "drawer");
  EXPECT_EQ(drawer.id(), "drawer");
}

TEST(DynamicObj, IsOpenedByAMiniGameAndComesRoundToItsFirstState) {
  TestLevel level(R"(
    <dyn_obj0 id="box"><name value="box"/><mini_game type="pipe" id="cellar"/>
      <state0 plane_index="0" position="0;0" level="0"><presentation file_name="shut.png"/></state0>
      <state1 plane_index="0" position="0;0" level="0"><presentation file_name="open.png"/></state1>
    </dyn_obj0>)");
  level.start();
  const auto box = level.game.dyn_obj_at(0);
  std::function<void(bool)> finish;
  level.creator.on_action = [&](const GameAction& action) {
    // The callback is copied, so the test can end the mini-game later and more than once.
    if (const auto* mini_game = action.as<GameActionId::run_mini_game>()) finish = mini_game->on_finish;
  };
  EXPECT_TRUE(box->on_click());
  finish(false);
  level.game.update(0.1f);
  EXPECT_EQ(box->state_index(), 0);

  finish(true);
  level.creator.finish_effects();
  level.game.update(0.1f);
  EXPECT_EQ(box->state_index(), 1);
  finish(true);  // it may come at any time
  // With no movement the state changes within the click, without an update, and the last state
  // leads back to 0.
  EXPECT_TRUE(box->on_click());
  EXPECT_EQ(box->state_index(), 0);
  EXPECT_TRUE(box->is_enabled());
}

TEST(DynamicObj, ACloseUpCoversTheRestOfTheScene) {
  TestLevel level(R"(
    <dyn_obj0 id="desk"><name value="desk"/>
      <state0 plane_index="0" position="0;0" level="0"><presentation file_name="desk.png"/></state0>
      <state1 plane_index="0" position="0;0" level="0" separate_window="true">
        <presentation file_name="desk_near.png"/></state1>
    </dyn_obj0>)");
  level.add_static_obj_data("pen");
  level.add_static_obj_data("hat");
  // Gives the pen a position for each of the desk's two states. The link keeps it usable in the
  // close-up; the hat has none.
  level.add_place("pen", {0, 0}).link_dyn_obj("desk", 2);
  level.add_place("hat", {0, 0});
  level.start();
  const auto desk = level.game.dyn_obj_at(0);
  const auto can_be_used = [&](const char* name) {
    return level.game.obj_in_active_window(*level.obj(name));
  };

  EXPECT_TRUE(can_be_used("hat"));
  EXPECT_TRUE(desk->on_click());
  EXPECT_FALSE(can_be_used("hat"));
  EXPECT_TRUE(can_be_used("pen"));
  EXPECT_FALSE(desk->on_click()) << "a click on its picture doesn't close it";
  desk->change_state();
  EXPECT_TRUE(can_be_used("hat"));
}

TEST(DynamicObj, TheLastThingToDoWaitsForTheOthers) {
  TestLevel level(drawer_xml);
  level.start();
  const auto drawer = level.game.dyn_obj_at(0);
  drawer->set_enabled(false);
  level.creator.campaign.items = {{"small_key", 1}};
  // The refused click must leave the key alone, as the click further down needs it.
  EXPECT_FALSE(drawer->on_click());
  drawer->set_enabled(true);
  EXPECT_THAT(level.creator.actions, Contains(GameActionId::dyn_obj_enabled));

  level.creator.actions.clear();
  EXPECT_TRUE(drawer->on_click());
  // The click has disabled the drawer while the effect runs, so enabling it now changes nothing
  // and reports no action.
  drawer->set_enabled(true);
  EXPECT_FALSE(drawer->is_enabled()) << "its lock is just being opened";
  EXPECT_THAT(level.creator.actions, Not(Contains(GameActionId::dyn_obj_enabled)));
}

}  // namespace
}  // namespace zarno::game::logic
