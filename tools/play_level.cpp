// Plays a level without a screen, as a careful person would, and tells all that happens in it by the numbers
// in src/logic/game/game_action.h:
//
//   play_level data/logic/levels/attic 12
//
// It runs in the folder that holds the game's `data`. The last number is the seed: with it the level is
// always the same.

#include <iostream>
#include <stdexcept>

#include "drawn_level.h"
#include "headless_player.h"
#include "lib/pak.h"
#include "lib/random.h"
#include "platform/text.h"
#include "skins.h"

int main(int argc, char** argv) {
  using namespace zarno;
  using namespace zarno::game;
  const auto seed = argc == 3 ? platform::parse_number<std::uint32_t>(argv[2]) : std::nullopt;
  if (!seed) {
    std::cerr << "play_level LEVEL SEED: tells what happens in the level\n";
    return 2;
  }
  try {
    Plim::LookupPakInterface().MountArchive("main.pak");
    const Skins skins;
    logic::ObjsDataReader objs_data;
    objs_data.read(true);
    DrawnLevel level(objs_data, argv[1]);
    level.on_action = [](const logic::GameAction& action) { std::cout << to_text(action) << '\n'; };
    logic::Game game;
    game_random().seed(*seed);
    game.init(level);
    if (logic::HeadlessPlayer(game, level).play()) return 0;
    std::cerr << "It can't be won: " << game.tasks_list()->num_left() << " tasks are left\n";
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
  }
  return 1;
}
