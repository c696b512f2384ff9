// Plays a level without a screen, as a careful person would, and says whether it can be won:
//
//   play_level LEVEL          a hundred times, each time with other objects
//   play_level LEVEL PLAY     that play alone, with everything that happens in it
//
// LEVEL is a path such as data/logic/levels/attic. It runs in the folder that holds the game's `data`.

#include <iostream>
#include <stdexcept>

#include "lib/random.h"
#include "logic/headless_player.h"
#include "platform/text.h"

namespace {

using namespace zarno;
using namespace zarno::game::logic;

constexpr std::uint32_t num_plays = 100;

bool play(ObjsDataReader& objs_data, const std::string& level, std::uint32_t number, bool tell) {
  HeadlessCreator creator(objs_data);
  creator.level = level;
  creator.with_pictures = true;
  if (tell) creator.on_action = [](const GameAction& action) { std::cout << to_text(action) << '\n'; };
  Game game;
  game_random().seed(number);
  game.init(creator);
  if (HeadlessPlayer(game, creator).play()) return true;

  std::cout << "play " << number << " can't be won: " << game.tasks_list()->num_left() << " tasks are left\n";
  return false;
}

}  // namespace

int main(int argc, char** argv) {
  const auto number = argc == 3 ? platform::parse_number<std::uint32_t>(argv[2]) : std::nullopt;
  if (argc != 2 && !number) {
    std::cerr << "play_level LEVEL [PLAY]: tries whether the level can be won\n";
    return 2;
  }
  try {
    const std::string level = argv[1];
    ObjsDataReader objs_data;
    objs_data.read(true);
    objs_data.read_level_objs(level);
    if (number) return play(objs_data, level, *number, true) ? 0 : 1;

    std::uint32_t num_won = 0;
    for (std::uint32_t i = 0; i < num_plays; ++i) num_won += play(objs_data, level, i, false);
    std::cout << level << ": " << num_won << " of " << num_plays << " plays won\n";
    return num_won == num_plays ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
