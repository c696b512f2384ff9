/*
 * Plays whole levels from start to end with HeadlessPlayer, in each way of playing that the table
 * lists. AtticLevel builds the same attic for all of them and writes down each action as text, so
 * two plays can be compared line by line. The tests for every way check that a level can be won,
 * that a saved level ends like the one it was saved from, and that damaged saved data is refused
 * or played on. Chance comes from game_random(), which has to be seeded before start() for a play
 * to be repeatable.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <map>

#include "headless_player.h"
#include "lib/io/file_streams.h"
#include "lib/random.h"
#include "logic/saved_classes.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

using enum GameActionId;
using testing::Contains;
using testing::IsEmpty;
using testing::Not;

// An empty windows string means a level with one picture.
struct Way {
  const char* name;
  const char* play_params;
  const char* windows = "";
};

// All that levels can ask for.
constexpr Way ways[] = {
    {"titles", R"(
      <play_params play_mode="by_title" random_filling_percentage="80"
                   not_everpresent_objects_percentage="50">
        <necessary_objects num="12" output_group="3">
          <obj title_key="thing1"/><obj title_key="thing2"/><obj title_key="pen"/><obj title_key="map"/>
        </necessary_objects>
        <necessary_action title_key="open" dyn_obj_id="door"/>
        <BonusGroupParams group_size="2" groups_num="2" score_prize="70"/>
        <BonusGoodClicksParams><prize0 bad_clicks_max="3" score_prize="100"/></BonusGoodClicksParams>
        <BonusWithoutTipsParams score_prize="50"/>
      </play_params>)"},
    {"images", R"(
      <play_params play_mode="by_image" image_type="contour" random_filling_percentage="50"
                   not_everpresent_objects_percentage="0">
        <necessary_objects num="8" output_group="4"><obj presentation_name="thing5.png"/></necessary_objects>
      </play_params>)"},
    {"groups", R"(
      <play_params play_mode="by_keys" random_filling_percentage="100"
                   not_everpresent_objects_percentage="100">
        <necessary_objects num="0" output_group="2">
          <group title_key="fruits" num="4" key0="fruit"/>
          <group title_key="red toys" num="3" key0="toy" key1="red"/>
        </necessary_objects>
        <necessary_action title_key="open" dyn_obj_id="door"/>
      </play_params>)"},
    {"named pairs", R"(
      <play_params play_mode="search_pairs" task_mode="titles" random_filling_percentage="80"
                   not_everpresent_objects_percentage="100">
        <necessary_objects num="4" output_group="2"><obj title_key="thing1"/></necessary_objects>
      </play_params>)"},
    {"counted pairs", R"(
      <play_params play_mode="search_pairs" task_mode="num" random_filling_percentage="80"
                   not_everpresent_objects_percentage="100">
        <necessary_objects num="5" output_group="1"/>
      </play_params>)"},
    {"differences", R"(
      <play_params play_mode="search_differences" random_filling_percentage="90"
                   not_everpresent_objects_percentage="70">
        <necessary_objects num="5" output_group="1"/>
      </play_params>)",
     R"(<window0 position="0;0" dimensions="512;768"/><window1 position="512;0" dimensions="512;768"/>)"},
};

constexpr const char* furniture = R"(
  <dyn_obj0 id="drawer" locked="true" key_name="key" states_cyclic="false"><name value="drawer"/>
    <state0 plane_index="0" position="64;64" level="0"><presentation file_name="drawer_shut.png"/>
      <movement><positions><point0 time="0" value="64;64"/><point1 time="0.5" value="64;80"/></positions>
      </movement></state0>
    <state1 plane_index="0" position="64;80" level="0"><presentation file_name="drawer_open.png"/></state1>
  </dyn_obj0>
  <dyn_obj1 id="door" states_cyclic="false"><name value="door"/><mini_game type="pipe" id="1"/>
    <state0 plane_index="0" position="192;64" level="0"><presentation file_name="door_shut.png"/></state0>
    <state1 plane_index="0" position="192;64" level="0"><presentation file_name="door_open.png"/></state1>
  </dyn_obj1>)";

// Only where there is one picture.
constexpr const char* desk = R"(
  <dyn_obj2 id="desk"><name value="desk"/>
    <state0 plane_index="0" position="320;64" level="0"><presentation file_name="desk.png"/></state0>
    <state1 plane_index="0" position="320;64" level="0" separate_window="true">
      <presentation file_name="desk_near.png"/></state1>
  </dyn_obj2>)";

// An attic, one play of it, and all that happens there. The map lies in the drawer, whose key is in the
// chest.
class AtticLevel : public TestLevel {
 public:
  // The first character of windows is zero for an empty string, so the desk is added just to
  // levels with one picture.
  explicit AtticLevel(const Way& way)
      : TestLevel(std::string(way.windows) + furniture + (*way.windows ? "" : desk), way.play_params) {
    // The classes must be registered before a level is saved or read.
    register_saved_classes();
    for (int i = 0; i < 24; ++i) {
      const std::string name = "thing" + std::to_string(i);
      add_static_obj_data(name).randomable = true;
      PresentationData& picture = *objs_data.data().presentations[name + ".png"];
      // Some things come in two forms.
      picture.title_key = "thing" + std::to_string(i < 16 ? i / 2 : i);
      // Every third thing is a fruit, 8 of 24, and a group asks for 4. The red ones are 0, 4, 8,
      // 12, 16 and 20; without the fruits 0 and 12, four red toys remain for the group of 3.
      picture.keys.add(i % 3 == 0 ? "fruit" : "toy");
      if (i % 4 == 0) picture.keys.add("red");
    }
    // These aren't randomable, so they turn up just in the places made for them below.
    for (const char* name : {"pen", "map"}) {
      add_static_obj_data(name);
      objs_data.data().presentations[std::string(name) + ".png"]->title_key = name;
    }
    for (const char* item : {"key", "candle"}) add_static_obj_data(item).item = true;

    // No place is made for the key. It comes out of the chest when the chest goes to its second
    // state, which has nothing more to give.
    auto& chest = add_obj_data<AnimatedObjData>("chest");
    chest.states.list = {
        {add_presentation("chest.png").file_name, "chest_opens.png", 0.3f, "key", {0, 0}, {}},
        {add_presentation("chest_empty.png").file_name, "", 0, "", {}, {}}};
    // The lantern has one state to gain, and it takes the candle to get there.
    auto& lantern = add_obj_data<CompoundObjData>("lantern");
    lantern.presentation = add_presentation("lantern_bare.png").file_name;
    lantern.states = {{"candle", add_presentation("lantern.png").file_name}};
    for (const char* fixed : {"chest.png", "chest_empty.png", "lantern_bare.png", "lantern.png"}) {
      objs_data.data().presentations[fixed]->takeable = false;
    }

    const bool two_pictures = *way.windows;
    add_place("chest", {64, 192});
    add_place("lantern", {192, 192});
    add_place("candle", {320, 192});
    if (!two_pictures) {
      add_place("pen", {330, 70}).link_dyn_obj("desk", 2);
      // Hidden in the first position, so the pen doesn't show before the desk is opened. The map
      // in the drawer works the same way.
      places.back().positions[0].visible = false;
    }
    Place& in_drawer = add_place("map", {64, 80});
    in_drawer.link_dyn_obj("drawer", 2);
    in_drawer.positions[0].visible = false;
    for (int i = 0; i < (two_pictures ? 16 : 32); ++i) {
      const int columns = two_pictures ? 4 : 8;
      // Steps of 128 keep the things from covering each other. Four columns end at x 448, inside a
      // picture 512 wide, and eight end at 960. Both grids have four rows: the last index gives 15
      // / 4 = 3 or 31 / 8 = 3, so y goes from 320 to 704.
      const auto x = static_cast<float>(64 + i % columns * 128);
      const auto y = static_cast<float>(320 + i / columns * 128);
      Place& place = add_place("", {x, y});
      // Every fifth place takes toys only, and every second one is everpresent, so the filling has
      // to deal with both kinds of limits.
      if (i % 5 == 0) place.keys.add("toy");
      place.everpresent = i % 2 == 0;
    }
    // The handler holds a pointer to this level, so the level must stay where it was built.
    creator.on_action = [this](const GameAction& action) { write_down(action); };
  }

  std::vector<std::string> transcript;
  std::vector<std::string> taken_twice;
  std::map<std::string, int> items;

 private:
  void write_down(const GameAction& action) {
    transcript.push_back(to_text(action));
    if (const auto* taken = action.as<take_obj>()) {
      if (taken->item) ++items[taken->obj.name()];
      // insert() reports false when the object is already in the set, which means that it was
      // taken before.
      if (!taken_.insert(taken->obj.weak_from_this()).second) taken_twice.push_back(taken->obj.name());
    }
  }

  // Ordered by owner and not by address. An object that is gone keeps its own entry, so a new one
  // at the same address isn't mistaken for it.
  std::set<std::weak_ptr<Obj>, std::owner_less<>> taken_;
};

class EveryWay : public testing::TestWithParam<Way> {};

TEST_P(EveryWay, CanBeWon) {
  for (std::uint32_t seed = 0; seed < 20; ++seed) {
    SCOPED_TRACE(seed);
    AtticLevel level(GetParam());
    // Seeded before start(), because the filling of the level depends on chance too.
    game_random().seed(seed);
    level.start();
    ASSERT_TRUE(HeadlessPlayer(level.game, level.creator).play())
        << level.transcript.size() << " actions, the last " << level.transcript.back();
    EXPECT_THAT(level.taken_twice, IsEmpty());
    // Exactly one: a level must neither end twice nor be left without its end.
    EXPECT_THAT(level.creator.actions, Contains(mission_complete).Times(1));
    EXPECT_THAT(level.creator.actions, Not(Contains(bad_click)));
  }
}

// Another process goes on with a saved level, from wherever it was left, and ends it in the same way.
TEST_P(EveryWay, EndsTheSameAfterItWasSaved) {
  constexpr std::uint32_t seed = 7;
  for (const int num_actions : {0, 3, 6, 9, 12, 15}) {
    SCOPED_TRACE(num_actions);
    AtticLevel level(GetParam());
    const auto play_on = [&] {
      // Both processes seed again at the point of saving. So the rest of the play draws the same
      // numbers in each, however many were used up before.
      game_random().seed(seed);
      // Only what happens from here on is compared, as the second process has no record of the
      // earlier actions.
      level.transcript.clear();
      EXPECT_TRUE(HeadlessPlayer(level.game, level.creator).play());
      return level.transcript;
    };
    // The child gets a copy of the level, with the same folder path, and plays the first part. The
    // parent's own level stays unstarted until it reads the saved one.
    const pid_t first_process = fork();
    if (first_process == 0) {
      game_random().seed(seed);
      level.start();
      HeadlessPlayer player(level.game, level.creator);
      for (int i = 0; i < num_actions; ++i) player.act();
      std::vector<std::string> items;
      // Each item is written as often as it is owned, so a count of 2 gives the name twice, and
      // reading adds them back one by one.
      for (const auto& [name, count] : level.creator.campaign.items) items.insert(items.end(), count, name);
      io::OFStream saved(level.folder / "saved");
      saved << items;
      level.game.save(saved);
      saved << play_on();
      // Closed by hand, since _exit() runs no destructors and what is still in the buffer would be
      // lost.
      saved.close();
      // Leaves without destructors, so the child doesn't remove the folder that the parent still
      // needs, and doesn't go on with the other tests. The status is 0 if no check failed.
      _exit(HasFailure());
    }
    // Starts at -1, so a failed wait doesn't pass for success. A child that crashed gives a status
    // other than 0 as well.
    int status = -1;
    waitpid(first_process, &status, 0);
    ASSERT_EQ(status, 0);

    io::IFStream saved(level.folder / "saved");
    std::vector<std::string> items, expected;
    saved >> items;
    // The parts are read in the order in which they were written: items, level, transcript. The
    // inventory has to be filled before the level goes on, as the player may need a key found
    // earlier.
    for (const std::string& item : items) level.creator.campaign.add_to_inventory(item);
    level.game.init(level.creator, &saved);
    // Fits only if init() has read exactly the bytes that save() wrote; one more or less would
    // spoil the transcript.
    saved >> expected;
    EXPECT_EQ(play_on(), expected);
  }
}

// It says so, or is played on as well as it goes.
TEST_P(EveryWay, ADamagedSavedLevelDoesNoHarm) {
  AtticLevel level(GetParam());
  game_random().seed(1);
  level.start();
  HeadlessPlayer player(level.game, level.creator);
  for (int i = 0; i < 6; ++i) player.act();
  io::MemBuf whole;
  // The stream is destroyed at the end of this statement, before the buffer is read.
  level.game.save(*std::make_unique<io::OStream>(whole));
  const std::string bytes = whole.str();
  std::vector<std::string> all_damaged;
  for (std::size_t i = 0; i < bytes.size(); i += 97) {
    std::string& damaged = all_damaged.emplace_back(bytes);
    // At even offsets all bits of the byte are flipped, and at odd ones just the lowest, which
    // makes a wrong value that still looks likely. So 97 changes one bit and 194 all eight.
    damaged[i] = static_cast<char>(damaged[i] ^ (i % 2 == 0 ? 0xff : 1));
    // Cuts off the changed byte and all that follows. For 0 that leaves an empty file, and for 485
    // the first 485 bytes unchanged.
    if (i % 5 == 0) damaged.resize(i);
  }
  // An object without a key isn't there, and what follows makes no sense.
  all_damaged.emplace_back(bytes)[bytes.find("class zarno::game::logic::StaticObj") - 12] = 0;
  int num_refused = 0;
  for (const std::string& damaged : all_damaged) {
    SCOPED_TRACE(&damaged - all_damaged.data());
    io::MemBuf buffer(damaged);
    io::IStream in(buffer);
    try {
      // The same level is used again each time, so init() also has to cope with what a failed
      // attempt left behind.
      level.game.init(level.creator, &in);
      // Three is enough to use what was read, and whether the level is won doesn't matter. An
      // exception while playing counts as a refusal too.
      HeadlessPlayer(level.game, level.creator).play(3);
    } catch (const std::exception&) {
      ++num_refused;
    }
  }
  // After all the damage a fresh start must still work.
  level.game.reset();
  level.game.init(level.creator);
  EXPECT_GT(num_refused, 0);
}

INSTANTIATE_TEST_SUITE_P(Attic, EveryWay, testing::ValuesIn(ways), [](const auto& way) {
  std::string name = way.param.name;
  // Test names may not contain blanks, so "named pairs" becomes "named_pairs".
  std::ranges::replace(name, ' ', '_');
  return name;
});

TEST(Pairs, AreFoundAmongThingsThatMoveWhenTheyAreClicked) {
  TestLevel level({}, R"(<play_params play_mode="search_pairs" task_mode="num"
                                      not_everpresent_objects_percentage="100">
                           <necessary_objects num="2" output_group="1"/></play_params>)");
  for (const char* const name : {"clock", "music box"}) {
    const std::string picture = level.add_presentation(std::string(name) + ".png").file_name;
    level.objs_data.data().presentations[picture]->title_key = name;
    auto& thing = level.add_obj_data<AnimatedObjData>(name);
    thing.randomable = true;
    thing.states.list = {{picture, "moves.png", 0.15f, "", {}, {}}};
  }
  // Four places for two kinds of things, so each kind has to come twice for the two pairs that the
  // level asks for.
  for (int i = 0; i < 4; ++i) level.add_place("", {100.0f + 200 * static_cast<float>(i), 100});
  game_random().seed(1);
  level.start();
  EXPECT_TRUE(HeadlessPlayer(level.game, level.creator).play());
}

TEST(Attic, EverythingInItCanBeUsed) {
  AtticLevel level(ways[0]);
  game_random().seed(3);
  level.start();
  HeadlessPlayer player(level.game, level.creator);
  // Nothing lies at this point: the top row ends with the desk at x 320 + 64 = 384.
  for (int i = 0; i < 3; ++i) player.click({1000, 10});
  EXPECT_EQ(level.creator.actions.back(), foul);
  player.wait(10);
  player.act();

  EXPECT_FALSE(level.game.use_tip().empty());
  EXPECT_TRUE(level.game.use_tip().empty()) << "it isn't there again yet";
  // The candle has to be taken first, because the lantern needs it. The wait lets the first click
  // finish before the second.
  for (const char* const name : {"candle", "lantern"}) {
    EXPECT_TRUE(player.click(*level.obj(name)));
    player.wait();
  }
  EXPECT_TRUE(player.play());
  // The order isn't checked, just that each line occurs somewhere in the play.
  for (const char* const action :
       {"3 chest_opens.png", "6", "7 pipe 1", "9 key", "9 pen", "11 drawer", "12 drawer", "11 door",
        "14 door", "12 door", "12 desk", "15 lantern", "16", "17", "28 70"}) {
    EXPECT_THAT(level.transcript, Contains(action));
  }

  GameActionData_BonusGoodClicks good_clicks;
  level.creator.sender.send<get_bonus_good_clicks>(good_clicks);
  // The three bad clicks from the beginning are still within bad_clicks_max="3", so the full prize
  // is paid. The tip that was used costs the other one.
  EXPECT_EQ(good_clicks.prize, 100);
  GameActionData_BonusWithoutTips without_tips;
  level.creator.sender.send<get_bonus_without_tips>(without_tips);
  EXPECT_EQ(without_tips.prize, 0);
}

}  // namespace
}  // namespace zarno::game::logic
