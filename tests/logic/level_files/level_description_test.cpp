/*
 * Checks how the XML of a level becomes a LevelDescription: its windows, planes, dynamic objects
 * and ways to play, and the errors for a level that can't be read. The fixture wraps a fragment in
 * the root and level nodes, writes it to a temporary folder and reads it from there, so the whole
 * path from file to structure is covered. Incomplete entries are mixed in with good ones on
 * purpose of the expectations, which state what is dropped and what gets a default. The reader of
 * the objects data also takes part, since reading a level adds its dynamic objects there.
 */
#include "logic/level_files/level_description.h"

#include <gmock/gmock.h>

#include <fstream>

#include "logic/objs_data/objs_data_reader.h"
#include "logic/saved_classes.h"
#include "logic/saved_copy.h"
#include "temporary_folder.h"

namespace zarno::game::logic {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::SizeIs;
using testing::ThrowsMessage;
using Point = math::Point2<float>;

class LevelDescriptionTest : public testing::Test {
 protected:
  // The stream is a temporary, closed at the end of its statement, so the file is complete before
  // it is read. The name is passed without ".xml", and a second call overwrites the first file.
  LevelDescription read(const std::string& content) {
    std::ofstream(folder_ / "attic.xml") << "<root><level>" << content << "</level></root>";
    return read_level_description(objs_data_, folder_ / "attic");
  }

  TemporaryFolder folder_;
  ObjsDataReader objs_data_;
};

TEST_F(LevelDescriptionTest, EveryWindowShowsTheDynamicObjects) {
  const LevelDescription level = read(R"(
    <window0 position="0;0" dimensions="500;700"/><window1 position="512" dimensions="500;700"/>
    <plane0 dimensions="1600;768"/><plane2 dimensions="1;1"/>
    <dyn_obj0 id="drawer" locked="1" key_name="small_key"><name value="drawer"/><mini_game type="pipe"/>
      <state0 plane_index="0" position="10;20" level="10"><presentation file_name="shut.png"/></state0>
      <state1 plane_index="0" position="10;40" level="5" separate_window="true">
        <presentation file_name="open.png"/>
        <movement><alphas><point0 time="0" value="-0.5"/><point1 time="1"/></alphas></movement></state1>
      <state2 plane_index="0" position="10;40"><presentation file_name="no_level.png"/></state2></dyn_obj0>
    <dyn_obj1 id="empty"><name value="empty"/></dyn_obj1>
    <dyn_obj2 id="box"><name value="box"/>
      <state0 plane_index="0" position="90;90" level="5"><presentation file_name="box.png"/></state0></dyn_obj2>)");
  ASSERT_THAT(level.windows, SizeIs(2));
  // A missing second coordinate counts as 0.
  EXPECT_EQ(level.windows[1].position, (Point{512, 0}));
  // Numbering ends at the first gap: without plane1, plane2 isn't read.
  EXPECT_THAT(level.planes, SizeIs(1));
  // The two objects are listed once per window, first both for window 0, then both for window 1.
  // Index 2 below is therefore the drawer in the second window.
  EXPECT_THAT(level.dyn_objs, ElementsAre(Field(&DynObjInfo::id, "drawer"), Field(&DynObjInfo::id, "box"),
                                          Field(&DynObjInfo::id, "drawer"), Field(&DynObjInfo::id, "box")))
      << "one without a state is none";

  const DynObjInfo& drawer = level.dyn_objs[2];
  EXPECT_TRUE(drawer.locked);
  EXPECT_EQ(drawer.key_name, "small_key");
  EXPECT_EQ(drawer.mini_game_type, "") << "without its id it doesn't count";
  // The third state has no level and is left out; its picture is missing from the presentation
  // names below too.
  ASSERT_THAT(drawer.states, SizeIs(2));
  EXPECT_EQ(drawer.states[0].position.window_index, 1);
  EXPECT_TRUE(drawer.states[1].separate_window);
  // The point at time 1 has no value and is dropped, while a negative alpha is kept as it is.
  EXPECT_THAT(drawer.states[1].movement.alphas, ElementsAre(TimedPoint<float>{0, -0.5f}));
  EXPECT_EQ(objs_data_.data().obj_data("drawer")->presentation_names(),
            (std::vector<std::string>{"shut.png", "open.png"}));

  std::vector<int> levels;
  for (const DynObjInfo& info : level.dyn_objs) {
    for (const DynObjState& state : info.states) levels.push_back(state.position.level);
  }
  // Levels are renumbered without ties across both windows. The four states at level 5 come first
  // and get 0 to 3 in the order of the list: drawer, box, drawer, box. The two at level 10 follow
  // with 4 and 5. Read object by object, that is 4, 0, 1, then 5, 2, 3.
  EXPECT_THAT(levels, ElementsAre(4, 0, 1, 5, 2, 3));
}

TEST_F(LevelDescriptionTest, OffersEveryWayToPlayIt) {
  const LevelDescription level = read(R"(
    <play_params play_mode="search_pairs" task_mode="num" random_filling_percentage="70">
      <necessary_objects num="1" output_group="1"/>
      <necessary_action title_key="open_chest" dyn_obj_id="chest"/>
      <BonusGroupParams group_size="3" groups_num="2" score_prize="90"/>
      <BonusGoodClicksParams><prize0 bad_clicks_max="3" score_prize="100"/><prize1 bad_clicks_max="10" score_prize="50"/>
        <prize3 bad_clicks_max="20" score_prize="1"/></BonusGoodClicksParams></play_params>
    <play_params0 play_mode="search_differences" not_everpresent_objects_percentage="40">
      <necessary_objects num="1" output_group="1"/><BonusGroupParams group_size="3" score_prize="90"/>
      <BonusWithoutTipsParams score_prize="70"/></play_params0>
    <play_params2 play_mode="by_title"/>)");
  // The node without a number comes first, then play_params0; play_params2 is not reached because
  // number 1 is missing.
  ASSERT_THAT(level.play_params, SizeIs(2));
  const PlayParams& differences = level.play_params[1];
  EXPECT_EQ(differences.play_mode, PlayMode::search_differences);
  EXPECT_EQ(differences.not_everpresent_objects_percentage, 40);
  // Its groups_num is missing, so the bonus stays off although size and prize are given.
  EXPECT_FALSE(differences.bonus_group.enabled);
  EXPECT_EQ(differences.bonus_without_tips.score_prize, 70);

  // Must precede saved_copy(): `necessary_objects` points to a class that depends on the play
  // mode, and the copy has to restore it.
  register_saved_classes();
  // The same checks run on the original and on its saved copy, so a field that gets lost in saving
  // shows up here.
  for (const PlayParams& pairs : {level.play_params[0], saved_copy(level.play_params[0])}) {
    EXPECT_EQ(pairs.play_mode, PlayMode::search_pairs);
    EXPECT_NE(pairs.necessary_objects, nullptr);
    EXPECT_EQ(pairs.random_filling_percentage, 70);
    EXPECT_EQ(pairs.not_everpresent_objects_percentage, 0);
    // The XML names no title, so this one follows from the play mode.
    EXPECT_EQ(pairs.tasks_list_title_key, "menu/tasks_lists/pairs");
    EXPECT_EQ(pairs.necessary_action.dyn_obj_id, "chest");
    EXPECT_EQ(pairs.bonus_group.groups_num, 2u);
    // Pairs of the most bad clicks allowed and the prize. After prize1 comes prize3, so the list
    // ends with two.
    EXPECT_THAT(pairs.bonus_good_clicks.prizes, ElementsAre(std::pair(3u, 100), std::pair(10u, 50)));
    EXPECT_FALSE(pairs.bonus_without_tips.enabled);
  }
}

TEST_F(LevelDescriptionTest, SaysWhyALevelCantBePlayed) {
  // One level has an unknown play mode, the other names an object that the empty objects data
  // can't have.
  const struct {
    const char *content, *error;
  } cases[] = {
      {R"(<play_params play_mode="by_luck"/>)", "Wrong play_mode: by_luck"},
      {R"(<play_params play_mode="by_title"><necessary_objects num="1" output_group="1" obj0="unicorn"/></play_params>)",
       "attic asks for objects that don't exist, in level/play_params"},
  };
  for (const auto& [content, error] : cases) {
    EXPECT_THAT([&] { read(content); }, ThrowsMessage<std::runtime_error>(HasSubstr(error)));
  }
  // Nothing writes cellar.xml, so opening it must fail, and the message must tell the full path.
  EXPECT_THAT([&] { read_level_description(objs_data_, folder_ / "cellar"); },
              ThrowsMessage<std::runtime_error>(HasSubstr("Could not open: " + (folder_ / "cellar.xml"))));
  // Asking for the window size alone doesn't throw for a missing file but gives zeros. Here the
  // path includes the extension.
  EXPECT_EQ(load_level_window_size(folder_ / "cellar.xml"), (math::Dimensions2<int>{0, 0}));
}

}  // namespace
}  // namespace zarno::game::logic
