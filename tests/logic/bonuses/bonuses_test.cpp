/*
 * Plays a level with twelve things to find and checks its three rewards: for groups found in
 * order, for few bad clicks and for doing without tips. BonusLevel builds the level and drives it
 * by task instead of by mouse position: find() takes the thing behind a task,
 * find_until_a_group_comes() goes on until the second output group has tasks, and confirm()
 * answers the question that confirm_take asks. Both find() and confirm() clear the recorded
 * actions first, so a test sees what that one call caused.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "logic/tasks/tasks_list.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

using enum GameActionId;
using testing::ElementsAre;

// Twelve things to find. Two groups of three come up on the way.
class BonusLevel : public TestLevel {
 public:
  BonusLevel()
      : TestLevel({}, R"(
      <play_params play_mode="by_title" not_everpresent_objects_percentage="100">
        <necessary_objects num="12" output_group="2"/>
        <BonusGroupParams group_size="3" groups_num="2" score_prize="70"/>
        <BonusGoodClicksParams>
          <prize0 bad_clicks_max="1" score_prize="100"/><prize1 bad_clicks_max="3" score_prize="40"/>
        </BonusGoodClicksParams>
        <BonusWithoutTipsParams score_prize="50"/>
      </play_params>)") {
    for (int i = 0; i < 12; ++i) {
      const std::string name = "thing" + std::to_string(i);
      add_static_obj_data(name).randomable = true;
      objs_data.data().presentations[name + ".png"]->title_key = name;
      // The places lie one pixel apart and the things cover each other. That does no harm, as
      // find() hands the object to the game without looking for it at a point.
      add_place("", {static_cast<float>(i), 0});
    }
    add_static_obj_data("key").item = true;
    add_place("key", {12, 0});
    start();
  }

  TasksList& tasks() { return *game.tasks_list(); }

  // Clicks the object that the task asks for, and looks at the list again.
  std::vector<GameActionId> find(int task) {
    creator.actions.clear();
    for (const auto& obj : game.objs()) {
      auto* const thing = dynamic_cast<MaterialObj*>(obj.get());
      // Objects of other kinds and things of other tasks are passed over. If nothing fits the
      // task, nothing is clicked and the result is empty.
      if (!thing || tasks().index_of(*thing) != task) continue;
      game.before_take_obj(*thing);
      break;
    }
    // Copied before the update, so actions sent during the step don't get into the result.
    std::vector<GameActionId> actions = creator.actions;
    game.update(0.1f);
    tasks().mark_dirty();
    tasks().output_group_0_cur();
    return actions;
  }
  void find_until_a_group_comes() {
    tasks().output_group_0_cur();
    // The check of num_left() ends the loop when no group comes any more, before begin() would be
    // taken from an empty set.
    while (tasks().output_group_1_cur().empty() && tasks().num_left() > 0) {
      find(*tasks().output_group_0_cur().begin());
    }
  }
  void confirm(bool take) {
    creator.actions.clear();
    GameActionData_Bool answer{take};
    creator.sender.send<take_confirmed>(answer);
  }
};

TEST(BonusGroup, IsPaidWhenItIsFoundInItsOrder) {
  BonusLevel level;
  // The twelve tasks go as 1 single, 3 in a group, 3 singles, 3 in a group and 2 singles. So a
  // group comes with 12 - 1 = 11 left, and the next with 11 - 3 - 3 = 5 left.
  for (const int left : {11, 5}) {
    level.find_until_a_group_comes();
    EXPECT_EQ(level.tasks().num_left(), left);
    // A copy, because find() has the list worked out again while the loop below still runs over
    // the group.
    const std::set<std::int32_t> group = level.tasks().output_group_1();
    ASSERT_EQ(group.size(), 3u);
    for (const int task : group) {
      const bool is_last = task == *group.rbegin();
      // The bool counts as 0 or 1: the group is paid once, with its last task, and not before.
      EXPECT_EQ(std::ranges::count(level.find(task), bonus_task_complete), is_last);
    }
  }
  level.find_until_a_group_comes();
  EXPECT_EQ(level.tasks().num_left(), 0) << "no third group";
}

TEST(BonusGroup, HoldsBackWhatWouldBreakIt) {
  BonusLevel level;
  level.find_until_a_group_comes();
  level.creator.actions.clear();
  level.game.before_take_obj(*level.obj("key"));
  EXPECT_THAT(level.creator.actions, ElementsAre(before_take_obj, take_obj)) << "an item breaks nothing";

  const int other = *level.tasks().output_group_0_cur().begin();
  // The group has to be found in the order of the set, so its last task breaks it just as a task
  // from outside does.
  const int last = *level.tasks().output_group_1().rbegin();
  // Only before_take_obj without take_obj means that the thing was held back. confirm_take stands
  // first because it is sent while before_take_obj is still being handled.
  EXPECT_THAT(level.find(other), ElementsAre(confirm_take, before_take_obj));
  EXPECT_THAT(level.find(other), ElementsAre(before_take_obj));
  EXPECT_THAT(level.find(last), ElementsAre(before_take_obj)) << "the player is only asked once";
  level.confirm(false);
  EXPECT_THAT(level.creator.actions, ElementsAre());

  const int num_left = level.tasks().num_left();
  // A refusal forgets what was held back, so the next wrong click asks again.
  EXPECT_THAT(level.find(last), ElementsAre(confirm_take, before_take_obj));
  EXPECT_THAT(level.find(other), ElementsAre(before_take_obj));
  level.confirm(true);
  // The group fails first, and then both things held back are taken, each with its own task. That
  // is why two tasks fewer are left below.
  EXPECT_THAT(level.creator.actions,
              ElementsAre(bonus_task_failed, erase_from_task, take_obj, erase_from_task, take_obj));
  EXPECT_EQ(level.tasks().num_left(), num_left - 2);
  EXPECT_TRUE(level.tasks().output_group_1_cur().empty());
}

// The group's thing isn't asked for any more once the other one has broken it.
TEST(BonusGroup, LosesNothingThatWasHeldBack) {
  BonusLevel level;
  level.find_until_a_group_comes();
  level.find(*level.tasks().output_group_0_cur().begin());
  level.find(*level.tasks().output_group_1().rbegin());
  level.confirm(true);
  level.game.update(0.1f);
  while (level.tasks().num_left() > 0) {
    const int num_left = level.tasks().num_left();
    level.tasks().mark_dirty();
    const std::set<std::int32_t> group = level.tasks().output_group_1_cur();
    // A group that is shown must be served first and from its beginning. Any other thing would be
    // held back, and the number of tasks left wouldn't fall.
    level.find(*(group.empty() ? level.tasks().output_group_0_cur() : group).begin());
    // Also keeps the loop from running forever when a find achieves nothing.
    ASSERT_LT(level.tasks().num_left(), num_left) << "nothing is left for a task";
  }
}

TEST(Bonuses, ArePaidForCarefulPlay) {
  // Up to 1 bad click pays 100, up to 3 pay 40, and 4 pay nothing. A single tip is enough to lose
  // the other prize.
  const struct {
    int bad_clicks, tips;
    int good_clicks_prize, without_tips_prize;
  } cases[] = {{0, 0, 100, 50}, {1, 1, 100, 0}, {2, 0, 40, 50}, {4, 2, 0, 0}};
  for (const auto& test : cases) {
    BonusLevel level;
    level.tasks().output_group_0_cur();
    for (int i = 0; i < test.bad_clicks; ++i) {
      // Far away from all the things, which lie between x 0 and 12, so the click hits nothing.
      level.creator.mouse = {2000, 2000};
      level.game.on_click();
    }
    for (int i = 0; i < test.tips; ++i) {
      level.game.add_tip_charge(1);
      EXPECT_EQ(level.game.use_tip().size(), 1u);
    }
    GameActionData_BonusGoodClicks good_clicks;
    GameActionData_BonusWithoutTips without_tips;
    // The send works as a question: whoever handles it writes the prize into the struct that was
    // passed.
    level.creator.sender.send<get_bonus_good_clicks>(good_clicks);
    level.creator.sender.send<get_bonus_without_tips>(without_tips);
    EXPECT_EQ(good_clicks.prize, test.good_clicks_prize);
    EXPECT_EQ(without_tips.prize, test.without_tips_prize);
  }
}

}  // namespace
}  // namespace zarno::game::logic
