/*
 * Clicks at chosen points of small levels and compares the actions that the game sends with the
 * expected ones. actions_of_click() does one click and returns what it caused, while each test
 * decides when the game makes a step by calling update(). That matters, because a taken object
 * stays in the list until the next step and the time between clicks decides about fouls. Some
 * tests put a handler into creator.on_action, which can change the data of an action and so answer
 * the game.
 */
#include <gmock/gmock.h>

#include "logic/tasks/tasks_list.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

using enum GameActionId;
using testing::ElementsAre;
using Point = math::Point2<float>;

// What of the level's actions the player would notice.
std::vector<GameActionId> actions_of_click(TestLevel& level, Point point) {
  // Cleared here, so what earlier clicks and updates sent doesn't count for this click.
  level.creator.actions.clear();
  level.creator.mouse = point;
  level.game.tasks_list()->output_group_0_cur();
  level.game.on_click();
  return level.creator.actions;
}

// The names are joined in the order of the search, where what lies on top comes first: "ba" means
// that b is above a.
std::string names_at(const TestLevel& level, Point point) {
  std::string names;
  for (const MaterialObj* obj : level.game.click_zones().objs_at(level.game, point)) names += obj->name();
  return names;
}

TEST(ClickZones, FindWhatIsSeenAtAPointAndWhatIsNear) {
  TestLevel level;
  for (const char* name : {"a", "b", "c"}) level.add_static_obj_data(name);
  // With 64 pixels to each side, a covers x from 236 to 364 and b from 336 to 464. Down the
  // screen, a ends at 364 and c begins at 366.
  level.add_place("a", {300, 300});
  level.add_place("b", {400, 300});  // covers the right side of a
  level.add_place("c", {300, 430});
  level.start();
  level.game.update(0);
  // Objects are 128 pixels wide and high.
  const struct {
    Point point;
    // Names things up to a small distance away: x 234 is 2 pixels from a and finds it, 232 is 4
    // pixels away and doesn't. At 334 b is near and a is hit, so both come; at 350 b covers a, and
    // a is left out.
    const char* near;
    // Only a thing right under the point counts. At y 365, in the gap between a and c, there is
    // none, though both are near.
    const char* exactly;
  } cases[] = {
      {{250, 300}, "a", "a"}, {{350, 300}, "b", "b"}, {{334, 300}, "ba", "a"}, {{234, 300}, "a", ""},
      {{232, 300}, "", ""},   {{300, 365}, "ca", ""}, {{300, 300}, "a", "a"},  {{1200, 300}, "", ""},
  };
  for (const auto& [point, near, exactly] : cases) {
    EXPECT_EQ(names_at(level, point), near) << point.x << ";" << point.y;
    const MaterialObj* obj = level.game.click_zones().obj_at(level.game, point);
    // obj_at() gives null where nothing is hit, which stands as an empty name in the table.
    EXPECT_EQ(obj ? obj->name() : "", exactly) << point.x << ";" << point.y;
  }
}

TEST(Clicks, TakeAThingOnce) {
  TestLevel level;
  level.add_static_obj_data("key").item = true;
  level.add_place("key", {300, 300});
  level.start();
  level.game.update(0);
  EXPECT_THAT(actions_of_click(level, {300, 300}), ElementsAre(before_take_obj, take_obj));
  EXPECT_THAT(actions_of_click(level, {300, 300}), ElementsAre(bad_click)) << "in the same step";
  // The taken object can still be looked up, since no step was made. Taking it again must not add
  // a second key, as the count below shows.
  level.game.take_obj(*level.obj("key"));
  ASSERT_EQ(level.creator.campaign.items.size(), 1u);
  EXPECT_EQ(level.creator.campaign.items[0].count, 1);
  level.game.update(0);
  EXPECT_TRUE(level.game.objs().empty());
}

TEST(Clicks, AThingThatIsHeldBackStaysWhereItIs) {
  TestLevel level;
  level.add_static_obj_data("key").item = true;
  level.add_place("key", {300, 300});
  level.start();
  level.game.update(0);
  level.creator.on_action = [](const GameAction& action) {
    // The game reads this field back after the send, so clearing it stops the click before
    // take_obj.
    if (auto* before = action.as<before_take_obj>()) before->take = false;
  };
  EXPECT_THAT(actions_of_click(level, {300, 300}), ElementsAre(before_take_obj));
  EXPECT_TRUE(level.creator.campaign.items.empty());
  // A direct call doesn't ask with before_take_obj, so it succeeds although the handler is still
  // set.
  level.game.take_obj(*level.obj("key"));
  EXPECT_EQ(level.creator.campaign.items.size(), 1u);
}

TEST(Clicks, BadOnesMakeAFoulWhenTheyComeTooFast) {
  // Without a pause the third bad click is a foul, and with a pause of 1 it is the fourth. With
  // reset the count starts anew after a foul, so the next one is the sixth; without it each click
  // from the third on is a foul. Clicks that don't count never lead to one.
  const struct {
    float pause;
    bool counts;
    bool reset;
    std::vector<bool> fouls;
  } cases[] = {
      {0, true, true, {false, false, true, false, false, true}},
      {1, true, true, {false, false, false, true, false}},
      {0.5f, true, false, {false, false, true, true, true}},
      {0, false, true, {false, false, false, false}},
  };
  for (const auto& test : cases) {
    TestLevel level;
    level.start();
    level.creator.on_action = [&](const GameAction& action) {
      if (auto* bad = action.as<bad_click>()) *bad = {test.counts, test.reset};
    };
    for (const bool is_foul : test.fouls) {
      const auto actions = actions_of_click(level, {300, 300});
      // A foul comes in addition to the bad click and after it, hence two actions with the foul at
      // the back.
      EXPECT_EQ(actions.size(), is_foul ? 2u : 1u);
      EXPECT_EQ(actions.back(), is_foul ? foul : bad_click);
      level.game.update(test.pause);
    }
  }
}

// It stands on the left side of the scene, and has a pen of its own.
TEST(Clicks, CloseACloseUpFromOutside) {
  TestLevel level(R"(
    <dyn_obj0 id="desk"><name value="desk"/>
      <state0 plane_index="0" position="300;300" level="0"><presentation file_name="desk.png"/></state0>
      <state1 plane_index="0" position="300;300" level="0" separate_window="true">
        <presentation file_name="desk_near.png"/></state1>
    </dyn_obj0>)");
  level.add_static_obj_data("hat").item = true;
  level.add_static_obj_data("pen").item = true;
  level.add_place("hat", {500, 300});
  // The pen reaches from 266 to 394 both ways, so the click at 350;350 below hits it, while the
  // one at 250;300 misses it.
  level.add_place("pen", {330, 330}).link_dyn_obj("desk", 2);
  level.start();
  level.game.update(0);
  const auto click = [&](Point point) {
    auto actions = actions_of_click(level, point);
    // Each click gets a step of its own, so a change of state or a taken object is settled before
    // the next one.
    level.game.update(0.1f);
    return actions;
  };
  EXPECT_THAT(click({250, 300}), ElementsAre(dyn_obj_state_changed));
  EXPECT_THAT(click({250, 300}), ElementsAre()) << "a click into it is no bad one";
  EXPECT_THAT(click({350, 350}), ElementsAre(before_take_obj, take_obj));
  // The point lies on the hat, but the open close-up takes the click for itself. The same click
  // has to come again to take the hat.
  EXPECT_THAT(click({500, 300}), ElementsAre(dyn_obj_state_changed)) << "closes it and does nothing else";
  EXPECT_EQ(level.game.dyn_obj_in_separate_window(), nullptr);
  EXPECT_THAT(click({500, 300}), ElementsAre(before_take_obj, take_obj));
}

TEST(Clicks, APairIsTakenTogether) {
  TestLevel level({}, R"(
    <play_params play_mode="search_pairs" task_mode="titles" not_everpresent_objects_percentage="100">
      <necessary_objects num="1" output_group="1"><obj title_key="sock"/></necessary_objects>
    </play_params>)");
  level.add_static_obj_data("left");
  level.add_static_obj_data("right");
  level.add_static_obj_data("hat");
  level.add_static_obj_data("key").item = true;
  for (const char* sock : {"left.png", "right.png"}) {
    // The shared title makes the two socks a pair. The hat has no partner, so it can be chosen but
    // not taken.
    level.objs_data.data().presentations[sock]->title_key = "sock";
  }
  level.add_place("left", {100, 100});
  level.add_place("right", {300, 100});
  level.add_place("hat", {500, 100});
  level.add_place("key", {700, 100});
  level.start();
  level.game.update(0);

  EXPECT_THAT(actions_of_click(level, {500, 100}), ElementsAre());
  EXPECT_EQ(level.game.selected_obj()->name(), "hat");
  EXPECT_THAT(actions_of_click(level, {100, 100}), ElementsAre()) << "another choice";
  EXPECT_THAT(actions_of_click(level, {100, 100}), ElementsAre(bad_click)) << "no pair with itself";
  // An item needs no partner and is taken at once. The chosen sock stays chosen, or the next click
  // couldn't complete the pair.
  EXPECT_THAT(actions_of_click(level, {700, 100}), ElementsAre(before_take_obj, take_obj));
  // Both socks are taken, but the pair is one task, so erase_from_task comes once.
  EXPECT_THAT(actions_of_click(level, {300, 100}),
              ElementsAre(before_take_obj, take_obj, before_take_obj, erase_from_task, take_obj));
  EXPECT_EQ(level.game.selected_obj(), nullptr);
  level.game.update(0);
  EXPECT_EQ(level.game.mission().state(), Mission::State::complete);
}

// The pictures stand side by side, and the hat is in one of them only.
TEST(Clicks, ADifferenceIsFoundInEitherPicture) {
  // The second picture begins at x 512, so 712 shows there what 200 shows in the first: 512 + 200
  // = 712.
  for (const float x : {200, 712}) {
    TestLevel level(R"(
      <window0 position="0;0" dimensions="512;768"/><window1 position="512;0" dimensions="512;768"/>)",
                    R"(
      <play_params play_mode="search_differences" not_everpresent_objects_percentage="100">
        <necessary_objects num="1" output_group="1"/>
      </play_params>)");
    level.add_static_obj_data("rug");
    level.add_static_obj_data("hat");
    // What can't be taken is no candidate for a difference and shows in both pictures.
    level.objs_data.data().presentations["rug.png"]->takeable = false;
    level.add_place("rug", {200, 300});
    level.add_place("hat", {200, 100});
    level.start();
    level.game.update(0);

    // The pictures are 768 high, so 800 is below them, and a click there isn't even a bad one.
    EXPECT_THAT(actions_of_click(level, {x, 800}), ElementsAre()) << "outside of the pictures";
    EXPECT_THAT(actions_of_click(level, {x, 300}), ElementsAre(bad_click)) << "the same in both";
    EXPECT_THAT(actions_of_click(level, {x, 100}), ElementsAre(before_take_obj, erase_from_task, take_obj));
    level.game.update(0);
    EXPECT_EQ(level.game.mission().state(), Mission::State::complete);
  }
}

}  // namespace
}  // namespace zarno::game::logic
