/*
 * Times the game's logic without drawing, on levels of 500 or 1000 objects that CrowdedLevel makes
 * up. set_up starts a new game in each round, for one of three kinds of task, while update and
 * click act on one started game over and over. The level itself is built before the timing.
 */
#include <benchmark/benchmark.h>

#include "lib/random.h"
#include "logic/tasks/tasks_list.h"
#include "test_level.h"

namespace zarno::game::logic {
namespace {

constexpr const char* titles = R"(
  <play_params play_mode="by_title" random_filling_percentage="100" not_everpresent_objects_percentage="100">
    <necessary_objects num="20" output_group="6"/>
  </play_params>)";
// Two groups of 10 ask for 20 things, as many as in titles. CrowdedLevel deals out ten keys in
// turn, so among 500 things each of these two keys fits 50.
constexpr const char* groups = R"(
  <play_params play_mode="by_keys" random_filling_percentage="100" not_everpresent_objects_percentage="100">
    <necessary_objects num="0" output_group="3">
      <group title_key="a" num="10" key0="key0"/><group title_key="b" num="10" key0="key1"/>
    </necessary_objects>
  </play_params>)";
constexpr const char* pairs = R"(
  <play_params play_mode="search_pairs" task_mode="titles" random_filling_percentage="100"
               not_everpresent_objects_percentage="100">
    <necessary_objects num="10" output_group="3"/>
  </play_params>)";

// A scene full of things, side by side in many rows.
class CrowdedLevel : public TestLevel {
 public:
  CrowdedLevel(int num_places, const char* play_params) : TestLevel({}, play_params) {
    for (int i = 0; i < num_places; ++i) {
      const std::string name = "thing" + std::to_string(i);
      add_static_obj_data(name).randomable = true;
      PresentationData& picture = *objs_data.data().presentations[name + ".png"];
      // Neighbours share a title, thing0 and thing1 both getting thing0, so there are pairs to be
      // found.
      picture.title_key = "thing" + std::to_string(i / 2);
      picture.keys.add("key" + std::to_string(i % 10));
      // Rows of 40, so i = 420 lies in column 20 of row 10, at (500, 300). The division has to
      // stay one of whole numbers, or i / 40 wouldn't count rows.
      add_place("", {static_cast<float>(i % 40 * 25), static_cast<float>(i / 40 * 30)});
    }
    start();
    game.tasks_list()->output_group_0_cur();
    game.update(0);
  }
};

void set_up(benchmark::State& state, const char* play_params) {
  CrowdedLevel level(500, play_params);
  for (auto _ : state) {
    Game game;
    // Seeded in each round, so that each game makes the same choices and the rounds can be
    // compared.
    game_random().seed(1);
    game.init(level.creator);
  }
}
BENCHMARK_CAPTURE(set_up, titles, titles)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(set_up, groups, groups)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(set_up, pairs, pairs)->Unit(benchmark::kMillisecond);

void update(benchmark::State& state) {
  CrowdedLevel level(1000, titles);
  // The coordinates of place 420.
  level.creator.mouse = {500, 300};
  for (auto _ : state) level.game.update(0.033f);
}
BENCHMARK(update)->Unit(benchmark::kMicrosecond);

void click(benchmark::State& state) {
  CrowdedLevel level(1000, titles);
  level.creator.mouse = {500, 300};
  for (auto _ : state) level.game.on_click();
}
BENCHMARK(click)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace zarno::game::logic
