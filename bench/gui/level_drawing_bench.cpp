/*
 * Times whole levels: drawing frames into memory while the scene scrolls, a step of the game with
 * many effects under way, and the loading of a level. Each benchmark reads the object data, builds
 * a DrawnLevel from it and initialises a Game from that level. game_random() is seeded before
 * init(), so that what is chosen by chance there stays the same from run to run.
 */
#include <benchmark/benchmark.h>

#include "drawn_level.h"
#include "gui/config.h"
#include "gui/play_field/renderers/effects.h"
#include "lib/random.h"
#include "logic/objs/dynamic_obj.h"
#include "skins.h"

namespace zarno::game {
namespace {

// A trunk opens, a tip shines and the player takes several things, all at once and half way through.
void add_effects(DrawnLevel& level, logic::Game& game) {
  int taken = 0;
  for (const auto& renderer : level.renderers().obj_renderers()) {
    const auto obj = renderer->material_obj();
    // A dynamic object gets an opening effect, unless there is none to make. Of the others, the
    // first five that can be taken get a taking effect, and the very first of them the tip's
    // lights too.
    if (dynamic_cast<const logic::DynamicObj*>(obj.get())) {
      if (auto effect = gui::make_open_obj_renderer(game, *renderer, {})) level.renderers().add(effect);
    } else if (const auto data = obj->presentation_data(); data && data->takeable && taken < 5) {
      if (taken == 0) renderer->start_tip_lights(level.renderers(), {0, 0, 1024, 768});
      level.renderers().add(gui::make_take_obj_renderer(game, *renderer));
      ++taken;
    }
  }
  // One step carries all the effects into their course. The timed loop of draw_frame() doesn't
  // call update(), so they don't run out while it measures.
  game.update(0.3f);
  level.look(game);
}

// The game's fullest scene, and its dark one with a torch. A step of the game takes 33 ms.
void draw_frame(benchmark::State& state, const std::string& name, bool with_effects = false) {
  const Skins skins;
  vantel::skin().load_resources("Common");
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
  // One frame goes untimed, so that work done at the first drawing alone doesn't count.
  level.draw(pen, game);
  if (with_effects) add_effects(level, game);
  float step = 3;
  for (auto _ : state) {
    // Turns back at the ends, 0 and -576, so that the scrolling can go on for any number of
    // rounds. The test comes before the move: at offset 0 a step of 3 becomes -3 before it is
    // used.
    if (game.planes().at(0)->offset().x >= 0 || game.planes().at(0)->offset().x <= -576) step = -step;
    game.scroll_planes(step);
    // The mouse goes along at half the speed, from 512 at offset 0 to 224 at -576, so what depends
    // on it changes between frames.
    level.mouse.x = 512 + game.planes().at(0)->offset().x / 2;
    level.draw(pen, game);
  }
}
BENCHMARK_CAPTURE(draw_frame, attic, "attic_lit")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(draw_frame, shed, "shed")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(draw_frame, effects, "attic", true)->Unit(benchmark::kMillisecond);

// A thousand objects, of which a hundred have just been taken.
std::vector<std::shared_ptr<gui::ObjRenderer>> crowd(DrawnLevel& level, const logic::Game& game) {
  // A copy of the list before anything is added. The level's own objects are then repeated in
  // turn: if there were 150, renderer 150 would show object 0 again. The level must show at least
  // one, as the remainder is taken by their number. The caller gets the first renderers, without
  // the repeated ones.
  const auto shown = level.renderers().obj_renderers();
  for (std::size_t i = shown.size(); i < 1000; ++i) {
    const auto obj = std::dynamic_pointer_cast<logic::MaterialObj>(shown[i % shown.size()]->obj().lock());
    level.renderers().add(std::make_shared<gui::ObjRenderer>(obj, level.objs_data_reader(), level.images()));
  }
  level.look(game);
  return shown;
}

void step_with_effects(benchmark::State& state) {
  const Skins skins;
  vantel::skin().load_resources("Common");
  logic::ObjsDataReader objs_data;
  objs_data.read(true);
  DrawnLevel level(objs_data, "data/logic/levels/attic_lit");
  logic::Game game;
  game_random().seed(1);
  game.init(level);
  level.look(game);
  const auto shown = crowd(level, game);
  // One pass may give fewer than a hundred effects, so the passes go on and an object can be taken
  // more than once. taken counts real effects, so the loop relies on at least one renderer giving
  // one.
  for (int taken = 0; taken < 100;) {
    for (const auto& renderer : shown) {
      if (taken == 100) break;
      auto effect = gui::make_take_obj_renderer(game, *renderer);
      if (!effect) continue;
      level.renderers().add(std::move(effect));
      ++taken;
    }
  }
  for (auto _ : state) {
    // So little that nothing ends meanwhile.
    game.update(1e-6f);
    level.look(game);
  }
}
BENCHMARK(step_with_effects)->Unit(benchmark::kMicrosecond);

// What loading a level takes longest for.
void prepare_pictures(benchmark::State& state) {
  const Skins skins;
  logic::ObjsDataReader objs_data;
  objs_data.read(true);
  for (auto _ : state) {
    // Level and game are new in each round, so destroying them is timed too. The game is declared
    // after the level it was initialised from and therefore goes first.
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
