/*
 * Checks that what a level asks the player to find is really there and can be found to the end.
 * The tests build a level from play parameters, things and places, and these must be in place
 * before start(), which generates the objects and tasks. Afterwards they either count placements
 * and tasks or let a headless player finish the level, where a recorded bad click would betray a
 * wrong guess. Random choices come from fixed seeds, so a failing case named in the trace can be
 * repeated.
 */
#include "logic/necessary/necessary_objects.h"

#include <gmock/gmock.h>

#include <set>

#include "headless_player.h"
#include "lib/random.h"
#include "lib/xml/xml_document.h"
#include "logic/necessary/necessary_objects_titles.h"
#include "logic/tasks/tasks_list_differences.h"
#include "logic/tasks/tasks_list_groups.h"
#include "logic/tasks/tasks_list_labels.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

// The second argument continues inside the opening tag, so it must close that tag itself: `num="3"
// output_group="3">` has no children, while others put their objs or groups after the bracket.
std::string play_params(const std::string& attributes, const std::string& necessary_objects) {
  return "<play_params " + attributes + "><necessary_objects " + necessary_objects +
         "</necessary_objects></play_params>";
}

// Two halves side by side, 512 wide each, for the mode that compares two pictures.
constexpr const char* two_windows =
    R"(<window0 position="0;0" dimensions="512;768"/><window1 position="512;0" dimensions="512;768"/>)";

// Makes things that may be put into free places, titled like their names. Those with even numbers
// have a common key, so 30 things give a group 15 to choose from.
void add_things(TestLevel& level, int count) {
  for (int i = 0; i < count; ++i) {
    const std::string name = "thing" + std::to_string(i);
    level.add_static_obj_data(name).randomable = true;
    PresentationData& picture = *level.objs_data.data().presentations[name + ".png"];
    picture.title_key = name;
    if (i % 2 == 0) picture.keys.add("even");
  }
}

TEST(NecessaryObjects, FillAsManyPlacesAsTheLevelSays) {
  const std::string titles = R"(play_mode="by_title")", three = R"(num="3" output_group="3">)";
  const std::string keys = R"(play_mode="by_keys")",
                    group = R"(num="0" output_group="1"><group title_key="things" num="3" key0="even"/>)";
  const std::string pairs = R"(play_mode="search_pairs" task_mode="titles")";
  const std::string differences = R"(play_mode="search_differences")";
  // Percentages refer to all ten places, and the lower one decides, but what is asked for is
  // always placed. Titles with 50 filled give 5, not 3 plus half of the rest; with 0 they still
  // give 3. Three pairs need 6 places, so 80 percent adds two more. For differences at 50 percent,
  // five places are used: three hold one object, and two hold one in each picture, which makes 7.
  const struct {
    std::string mode, necessary_objects;
    int filled, not_everpresent;  // in percent
    std::size_t num_placements;
  } cases[] = {
      {titles, three, 0, 100, 3},
      {titles, three, 50, 100, 5},
      {titles, three, 100, 100, 10},
      {titles, three, 100, 50, 5},
      {titles, three, 100, 0, 3},
      {keys, group, 0, 100, 3},
      {keys, group, 100, 100, 10},
      {keys, group, 100, 50, 5},
      {keys, group, 100, 10, 3},
      {pairs, three, 0, 100, 6},
      {pairs, three, 100, 80, 8},
      {pairs, three, 100, 0, 6},
      // What isn't a difference stands in both pictures.
      {differences, three, 100, 100, 3 + 7 * 2},
      {differences, three, 100, 50, 3 + 2 * 2},
      {differences, three, 100, 0, 3},
  };
  for (const auto& test : cases) {
    const std::string attributes = test.mode + " random_filling_percentage=\"" + std::to_string(test.filled) +
                                   "\" not_everpresent_objects_percentage=\"" +
                                   std::to_string(test.not_everpresent) + "\"";
    SCOPED_TRACE(attributes);
    TestLevel level(test.mode == differences ? two_windows : "",
                    play_params(attributes, test.necessary_objects));
    add_things(level, 30);
    // The second percentage concerns places that aren't everpresent, so all ten are made such.
    for (int i = 0; i < 10; ++i) level.add_place("", {static_cast<float>(i), 0}).everpresent = false;
    level.start();
    // Generates once more from the marking of the started level, so the count doesn't depend on
    // what the game did with its own objects.
    const GeneratedObjs generated =
        level.game.marking().generate_objs(level.objs_data.data(), level.game.play_params());
    EXPECT_EQ(generated.placements.size(), test.num_placements);
  }
}

// Small levels with things and places of random keys. The check is careful: some levels that it refuses would
// do.
TEST(NecessaryObjects, ACheckedMarkingAlwaysHasPlacesForAllTasks) {
  // The function pointer reads the number of wanted things from the kind of list that the play
  // mode creates; the casts are unchecked, so mode and function must fit together.
  const struct {
    const char* name;
    std::string play_params;
    int num_things;
    int (*count_things)(const TasksList& tasks_list);  // that it asks for
  } ways[] = {
      {"titles",
       play_params(R"(play_mode="by_title")",
                   R"(num="3" output_group="3"><obj title_key="thing0"/><obj title_key="thing1"/>)"),
       3,
       [](const TasksList& tasks_list) {
         const auto& titles = static_cast<const TasksListLabels&>(tasks_list);
         // Both named things must be among the three titles. If one is missing, 0 is returned and
         // the comparison with 3 fails.
         return titles.contains("thing0") && titles.contains("thing1") ? titles.size() : 0;
       }},
      {"groups",
       play_params(R"(play_mode="by_keys")",
                   R"(num="0" output_group="2"><group title_key="a" num="2" key0="a"/>
                      <group title_key="b" num="2" key0="b"/>)"),
       4,
       [](const TasksList& tasks_list) {
         const auto& groups = static_cast<const TasksListGroups&>(tasks_list);
         int count = 0;
         // Two groups of two make the expected 4; a group that couldn't be filled would lower the
         // sum.
         for (int i = 0; i < groups.size(); ++i) count += groups.group_at(i).num_left;
         return count;
       }},
      {"differences", play_params(R"(play_mode="search_differences")", R"(num="3" output_group="1">)"), 3,
       [](const TasksList& tasks_list) {
         return static_cast<const TasksListDifferences&>(tasks_list).num_differences_left();
       }},
  };
  // One generator serves all trials in turn, so a change to an early trial alters the levels of
  // the later ones.
  Random random(5);
  for (const auto& way : ways) {
    int num_good = 0, num_bad = 0;
    for (int trial = 0; trial < 25; ++trial) {
      SCOPED_TRACE(std::string(way.name) + " " + std::to_string(trial));
      TestLevel level(two_windows, way.play_params);
      add_things(level, 6);
      // A key is added with a chance of one in `rarity`: every second time for things, every
      // fourth for places, whose keys restrict what may stand there.
      const auto add_keys = [&](KeysHolder& keys, int rarity) {
        for (const char* key : {"a", "b", "c"}) {
          if (random.next() % rarity == 0) keys.add(key);
        }
      };
      for (auto& [name, picture] : level.objs_data.data().presentations) add_keys(picture->keys, 2);
      if (std::string(way.name) == "groups") {
        // Each has something that belongs to it alone.
        level.objs_data.data().presentations["thing0.png"]->keys = {"a"};
        level.objs_data.data().presentations["thing1.png"]->keys = {"b"};
      }
      // In half of the trials thing0 can't be placed at random and depends on a place that names
      // it.
      if (trial % 2 == 0) level.objs_data.data().objs["thing0"]->randomable = false;
      // Two things under one title: finding either must do for the task.
      if (trial % 3 == 0) level.objs_data.data().presentations["thing5.png"]->title_key = "thing4";
      for (int i = 0; i < 6; ++i) {
        // About one place in six gets a fixed thing, the others stay free.
        add_keys(level.add_place(random.next() % 6 == 0 ? "thing" + std::to_string(i) : "", {}).keys, 4);
        // The places are created at one spot and then moved apart.
        level.places.back().positions[0].position.x = static_cast<float>(i);
      }
      level.start();
      const LevelMarking& marking = level.game.marking();
      // A copy, so the percentage can be changed for this trial. The check and the generation
      // below must get the same value, or the check would say nothing about the result.
      PlayParams params = level.game.play_params();
      params.random_filling_percentage = trial % 4 == 0 ? 30 : 80;
      if (!params.necessary_objects->check_marking(level.objs_data.data(),
                                                   {marking.places().begin(), marking.places().end()},
                                                   params.random_filling_percentage)) {
        ++num_bad;
        // A refused marking may still work by luck, so nothing is expected of it.
        continue;
      }
      ++num_good;
      // Generation is random, so one good result would prove little; twenty in a row must give the
      // full number.
      for (int play = 0; play < 20; ++play) {
        const GeneratedObjs generated = marking.generate_objs(level.objs_data.data(), params);
        EXPECT_EQ(way.count_things(*generated.tasks_list), way.num_things);
      }
    }
    // Both outcomes must be frequent among the 25 trials. A check that refused everything, or
    // levels that were all easy, would make the loop above meaningless.
    EXPECT_GT(num_good, 5) << way.name;
    EXPECT_GT(num_bad, 5) << way.name;
  }
}

TEST(NecessaryObjects, AskOnlyForWhatHasAName) {
  TestLevel level({}, play_params(R"(play_mode="by_title" random_filling_percentage="100"
                                     not_everpresent_objects_percentage="100")",
                                  R"(num="5" output_group="5">)"));
  add_things(level, 5);
  // Five titles are asked for, but one of the five things loses its own, so the list has four.
  level.objs_data.data().presentations["thing0.png"]->title_key.clear();
  for (int i = 0; i < 5; ++i) level.add_place("", {static_cast<float>(i), 0});
  level.start();
  EXPECT_EQ(level.game.tasks_list()->size(), 4);
  // obj() throws when there is no such object. With all places filled, the nameless thing is
  // present without being a task.
  EXPECT_NO_THROW(level.obj("thing0")) << "it stands there all the same";
}

// There are also two things without a name, a car whose wheel isn't in the level, and an item like
// another thing, which the player takes at once.
TEST(NecessaryObjects, AskOnlyForWhatCanBeFound) {
  // One row for each kind of task, so the same level is tried by title, picture, group and pair.
  const struct {
    const char *attributes, *necessary_objects;
  } ways[] = {
      {R"(play_mode="by_title")", R"(num="4" output_group="1"><obj title_key="hook"/>)"},
      {R"(play_mode="by_image" image_type="icon")",
       R"(num="4" output_group="1"><obj presentation_name="hook.png"/>)"},
      {R"(play_mode="by_keys")",
       R"(num="0" output_group="1"><group title_key="metal" num="3" key0="metal"/>
          <group title_key="toys" num="2" key0="toy"/>)"},
      {R"(play_mode="search_pairs" task_mode="titles")", R"(num="3" output_group="1">)"},
      {R"(play_mode="search_pairs" task_mode="num")", R"(num="5" output_group="1">)"},
  };
  for (const auto& way : ways) {
    for (std::uint32_t seed = 0; seed < 10; ++seed) {
      SCOPED_TRACE(way.attributes + std::to_string(seed));
      TestLevel level({}, play_params(way.attributes, way.necessary_objects));
      // The picture must exist already, as the pointer found under its name is used at once.
      const auto add = [&](const std::string& name, const std::string& title, const char* key) {
        PresentationData& picture = *level.objs_data.data().presentations[name + ".png"];
        picture.title_key = title;
        picture.keys.add(key);
      };
      for (const char* name : {"ball", "doll", "kite", "nail", "pan", "spoon", "hat", "hook"}) {
        level.add_static_obj_data(name).randomable = true;
        // Looks the name up inside a list of words, which works because none of these names is
        // part of another.
        const bool is_toy = std::string("ball doll kite").find(name) != std::string::npos;
        const bool is_nameless = std::string("spoon hat").find(name) != std::string::npos;
        add(name, is_nameless ? "" : name, is_toy ? "toy" : "metal");
      }
      // Shares the picture of the hook, so to the player it is a hook as well. Once it is taken, a
      // task for a hook needs another one in the level.
      auto& item = level.add_static_obj_data("hook_item");
      item.presentation = "hook.png";
      item.item = true;
      auto& car = level.add_obj_data<CompoundObjData>("car");
      // The title and key go to the picture with the wheel. Without a wheel the car shows the
      // broken picture, which has neither, so it must not be asked for.
      car.randomable = true;
      car.presentation = level.add_presentation("broken_car.png").file_name;
      car.states = {{"wheel", level.add_presentation("car.png").file_name}};
      add("car", "car", "toy");

      // The item has the first cell of a grid with steps of 128. The others follow in rows of
      // four: number 5 lies at 192, 192.
      level.add_place("hook_item", {64, 64});
      for (int i = 1; i < 12; ++i) {
        level.add_place("", {static_cast<float>(64 + i % 4 * 128), static_cast<float>(64 + i / 4 * 128)});
      }
      // Must come before start(), where the objects are chosen.
      game_random().seed(seed);
      level.start();
      HeadlessPlayer player(level.game, level.creator);
      // Taken before the other tasks, so the level has to be solvable without it.
      EXPECT_TRUE(player.click(*level.obj("hook_item")));
      player.wait();
      EXPECT_TRUE(player.play());
      // The player must never have to try something that turns out wrong.
      EXPECT_THAT(level.creator.actions, testing::Not(testing::Contains(GameActionId::bad_click)));
    }
  }
}

// A click makes another thing of the egg. The key of the door lies in the safe, for which a toy can be taken.
// The frog jumps and is still a frog.
TEST(NecessaryObjects, LeaveTimeToClickWhatLooksInteresting) {
  // `names_egg` marks the levels that ask for the egg by name. One click turns it into a chick, so
  // the check of the marking refuses them, yet the player below must still be able to finish.
  const struct {
    const char *attributes, *necessary_objects;
    bool names_egg;
  } ways[] = {
      {R"(play_mode="by_title")", R"(num="3" output_group="1"><obj title_key="egg"/>)", true},
      {R"(play_mode="by_title")",
       R"(num="3" output_group="3"><obj title_key="safe"/><obj title_key="frog"/>)", false},
      {R"(play_mode="by_title")", R"(num="3" output_group="1">)", false},
      {R"(play_mode="by_image" image_type="icon")",
       R"(num="3" output_group="1"><obj presentation_name="egg.png"/>)", true},
      {R"(play_mode="by_keys")", R"(num="0" output_group="1"><group title_key="even" num="2" key0="even"/>)",
       false},
      {R"(play_mode="search_pairs" task_mode="titles")", R"(num="2" output_group="1"><obj title_key="egg"/>)",
       true},
      {R"(play_mode="search_pairs" task_mode="titles")",
       R"(num="2" output_group="1"><obj title_key="safe"/><obj title_key="frog"/>)", false},
      {R"(play_mode="search_pairs" task_mode="num")", R"(num="2" output_group="1">)", false},
  };
  for (const auto& way : ways) {
    for (std::uint32_t seed = 0; seed < 10; ++seed) {
      SCOPED_TRACE(std::string(way.attributes) + way.necessary_objects + std::to_string(seed));
      // The door is locked and has two states that don't repeat. Opening it is the necessary
      // action, so the level can't end without the key.
      TestLevel level(R"(
        <dyn_obj0 id="door" locked="true" key_name="door_key" states_cyclic="false"><name value="door"/>
          <state0 plane_index="0" position="900;600" level="0"><presentation file_name="shut.png"/></state0>
          <state1 plane_index="0" position="900;600" level="0"><presentation file_name="open.png"/></state1>
        </dyn_obj0>)",
                      "<play_params " + std::string(way.attributes) + "><necessary_objects " +
                          way.necessary_objects + "</necessary_objects>" +
                          R"(<necessary_action title_key="open" dyn_obj_id="door"/></play_params>)");
      add_things(level, 4);
      // The key is not randomable and no place names it, so it appears only when the safe leaves
      // it behind.
      level.add_static_obj_data("door_key").item = true;
      // Makes a thing with two states: a click plays the animation and leads to the second
      // picture, whose title may be another. `left_behind` names the object that appears then;
      // empty means none.
      const auto add_animated = [&](const std::string& name, const std::string& later_title,
                                    const std::string& left_behind) {
        AnimatedObjData& data = level.add_obj_data<AnimatedObjData>(name);
        data.randomable = true;
        data.states.list.resize(2);
        data.states.list[0].animation = "opens.png";
        data.states.list[0].obj_new_name = left_behind;
        for (const auto& [state, title] : {std::pair(0, name), std::pair(1, later_title)}) {
          PresentationData& picture = level.add_presentation(name + (state ? "_open.png" : ".png"));
          picture.title_key = title;
          // Both pictures have the key, so the thing belongs to the group before and after the
          // click.
          picture.keys.add("even");
          data.states.list[state].presentation = picture.file_name;
        }
      };
      level.add_static_obj_data("toy").randomable = true;
      // A second kind of thing titled "safe". A task for a safe may thus be met by the toy, and
      // the real one must remain openable for its key.
      level.objs_data.data().presentations["toy.png"]->title_key = "safe";
      // The egg changes its title, the frog keeps it, and the safe keeps it too but releases the
      // key.
      add_animated("egg", "chick", "");
      add_animated("frog", "frog", "");
      add_animated("safe", "safe", "door_key");
      // Two eggs, so that the pair modes can ask for them as a pair.
      level.add_place("egg", {64, 64});
      level.add_place("egg", {192, 64});
      level.add_place("safe", {320, 64});
      // Two rows of free places below the row of fixed ones.
      for (int i = 0; i < 8; ++i) {
        level.add_place("", {static_cast<float>(64 + i % 4 * 128), static_cast<float>(192 + i / 4 * 128)});
      }
      game_random().seed(seed);
      level.start();
      EXPECT_EQ(level.game.marking().check_marking(level.objs_data.data()), !way.names_egg);
      HeadlessPlayer player(level.game, level.creator);
      // With even seeds the curious player first clicks the eggs and frogs, before doing a single
      // task. With odd seeds he goes straight to the tasks.
      if (seed % 2 == 0) {
        for (const auto& obj : level.game.objs()) {
          // Objects of other kinds give a null pointer and are passed over.
          const auto egg = std::dynamic_pointer_cast<MaterialObj>(obj);
          if (egg && (egg->name() == "egg" || egg->name() == "frog")) player.click(*egg);
        }
        player.wait();
      }
      // Has to succeed in both cases, including the opening of the door.
      EXPECT_TRUE(player.play());
    }
  }
}

// A red fruit counts for one of the groups and is then missing in the other.
TEST(NecessaryObjects, CanAlwaysBeFoundThoughGroupsShareThem) {
  // Thirty seeds, since the trouble depends on which things are chosen and in which order they are
  // found.
  for (std::uint32_t seed = 0; seed < 30; ++seed) {
    SCOPED_TRACE(seed);
    TestLevel level({},
                    play_params(R"(play_mode="by_keys" random_filling_percentage="60")",
                                R"(num="0" output_group="1"><group title_key="fruit" num="3" key0="fruit"/>
                                       <group title_key="red" num="2" key0="red"/>
                                       <group title_key="round" num="2" key0="round"/>)"));
    // Supplies are tight: three kinds are fruit and the fruit group wants three, but two of them
    // are red as well. If apple and cherry were spent on the red group, only the banana would be
    // left for fruit. Twelve places filled to 60 percent give 7.2, barely the 3 + 2 + 2 that are
    // asked for.
    const std::pair<const char*, KeysHolder> things[] = {{"apple", {"fruit", "red", "round"}},
                                                         {"cherry", {"fruit", "red"}},
                                                         {"banana", {"fruit"}},
                                                         {"brick", {"red"}},
                                                         {"ball", {"red", "round"}},
                                                         {"wheel", {"round"}}};
    for (const auto& [name, keys] : things) {
      level.add_static_obj_data(name).randomable = true;
      level.objs_data.data().presentations[name + std::string(".png")]->keys = keys;
    }
    for (int i = 0; i < 12; ++i) {
      level.add_place("", {static_cast<float>(64 + i % 4 * 128), static_cast<float>(64 + i / 4 * 128)});
    }
    game_random().seed(seed);
    level.start();
    // Playing to the end shows that no choice of the player leaves another group short.
    EXPECT_TRUE(HeadlessPlayer(level.game, level.creator).play());
    EXPECT_THAT(level.creator.actions, testing::Not(testing::Contains(GameActionId::bad_click)));
  }
}

TEST(NecessaryObjects, SayWhatThingsAreWorth) {
  for (const char* const mode :
       {R"(play_mode="by_title")", R"(play_mode="search_pairs" task_mode="titles")"}) {
    TestLevel level(
        {}, play_params(mode, R"(num="1" output_group="1"><obj title_key="thing0" score_group="4"/>)"));
    add_things(level, 2);
    for (const char* name : {"thing1", "thing0", "thing0"}) {
      // The number of places before the call serves as x, so they lie at 0, 1 and 2.
      level.add_place(name, {static_cast<float>(level.places.size()), 0});
    }
    level.start();
    std::vector<int> groups;
    // start() has written the score groups into the marking's places, which are read in the order
    // they were added.
    for (const Place& place : level.game.marking().places()) groups.push_back(place.score_group);
    const bool is_pair = std::string(mode).find("pairs") != std::string::npos;
    // By title one thing0 is wanted, so the first of its places is worth 4 and the second stays 0.
    // A pair needs both, so both get 4. The thing without a task has 0.
    EXPECT_EQ(groups, (std::vector{0, 4, is_pair ? 4 : 0})) << mode;
  }
}

TEST(NecessaryObjects, AreWrittenBackAsTheLevelHasThem) {
  TestLevel level({}, play_params(R"(play_mode="by_title")",
                                  R"(num="2" output_group="1"><obj title_key="thing0" score_group="4"/>
                                     <obj title_key="thing1"/>)"));
  add_things(level, 2);
  level.add_place("thing0", {});
  level.start();
  // Throws if the play mode had created another class, instead of going on with a wrong reference.
  const auto& titles =
      dynamic_cast<const NecessaryObjectsTitles&>(*level.game.play_params().necessary_objects);
  vantel::xml::Document document(level.creator.level + ".xml");
  const std::string own = "root/level/play_params/necessary_objects";
  std::list<Place> places = level.game.marking().places();
  // The level says 4 and the copied places say 7. The places must win, which shows that the score
  // group isn't just taken over from the old XML.
  places.front().score_group = 7;
  // Writes once over the level's own node and once to a path that doesn't exist yet; both must
  // come out the same, without doubled or leftover entries.
  for (const std::string& path : {own, std::string("root/copy")}) {
    titles.save_xml(document, path);
    // Comes second, as it adds to what save_xml() has written.
    titles.save_places_xml(level.objs_data.data(), document, path, places);
    EXPECT_EQ(document.get_attribute(path, "num"), "2");
    std::vector<std::string> objs;
    for (const auto& obj : document.find_node(path)->children()) {
      objs.emplace_back(obj.find_attribute("title_key")->value);
      // The score group is appended to the title, so "thing07" means thing0 with group 7. The
      // other object has no place and no group, and no attribute may be written for it.
      if (const auto* const score_group = obj.find_attribute("score_group"))
        objs.back() += score_group->value;
    }
    EXPECT_EQ(objs, (std::vector<std::string>{"thing07", "thing1"}));
  }
}

}  // namespace
}  // namespace zarno::game::logic
