#include <benchmark/benchmark.h>

#include "drawn_level.h"
#include "gui/config.h"
#include "lib/random.h"
#include "skins.h"

namespace zarno::game {
namespace {

// The game's fullest scene, and its dark one with a torch. A step of the game takes 33 ms.
void draw_frame(benchmark::State& state, const std::string& name) {
  const Skins skins;
  gui::config::acceleration_3d.set(false);
  logic::ObjsDataReader objs_data;
  objs_data.read(true);
  DrawnLevel level(objs_data, "data/logic/levels/" + name);
  logic::Game game;
  game_random().seed(1);
  game.init(level);
  level.campaign.items = {{"torch", 1}};
  level.lighting().set_level(level.level);
  Plim::MemoryImage frame(1024, 768);
  const Plim::Graphics pen(frame);
  level.draw(pen, game);
  float step = 3;
  for (auto _ : state) {
    if (game.planes().at(0)->offset().x >= 0 || game.planes().at(0)->offset().x <= -576) step = -step;
    game.scroll_planes(step);
    level.mouse.x = 512 + game.planes().at(0)->offset().x / 2;
    level.draw(pen, game);
  }
}
BENCHMARK_CAPTURE(draw_frame, attic, "attic_lit")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(draw_frame, shed, "shed")->Unit(benchmark::kMillisecond);

// What loading a level takes longest for.
void prepare_pictures(benchmark::State& state) {
  const Skins skins;
  logic::ObjsDataReader objs_data;
  objs_data.read(true);
  for (auto _ : state) {
    DrawnLevel level(objs_data, "data/logic/levels/attic_lit");
    logic::Game game;
    game_random().seed(1);
    game.init(level);
    level.look(game);
  }
}
BENCHMARK(prepare_pictures)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace zarno::game
