/*
 * Checks the shipped mini games from both sides: those listed can be won under several random
 * seeds, and spoilt definitions are refused with a message that names the file, the game and the
 * problem. The second test makes each spoilt file from the shipped one by a single replacement, so
 * the refusal can be put down to that change.
 */
#include <gmock/gmock.h>

#include "gui/mini_games/mini_games_file.h"
#include "lib/random.h"
#include "mini_game_player.h"
#include "platform/files.h"
#include "skins.h"
#include "temporary_folder.h"

namespace zarno::game::gui {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::ThrowsMessage;

const std::string boards = "data/logic/levels/mini_games.xml";

TEST(MiniGames, AreWonWithWhateverIsDrawn) {
  const Skins skins;
  const MiniGamesFile file;
  const std::pair<const char*, const char*> games[] = {
      {"pipe", "pipe_honey"},        {"pipe", "pipe_lamps"},       {"puzzle", "puzzle_portrait"},
      {"puzzle", "puzzle_postcard"}, {"rotamo", "rotamo_buttons"}, {"rotamo", "rotamo_basket"},
      {"gears", "gears_clock"},      {"gears", "gears_gate"}};
  for (const auto& [type, id] : games) {
    for (const std::uint32_t seed : {1, 2, 3}) {
      // Has to come before create_game(), since the starting position is drawn while the game is
      // made. A failure can be repeated with the seed it prints.
      game_random().seed(seed);
      MiniGamePlayer player;
      const auto game = file.create_game(type, id, player.table());
      EXPECT_FALSE(game->is_complete()) << id;
      EXPECT_TRUE(player.win(*game)) << id << " " << seed;
      EXPECT_GT(player.num_progress(), 0) << id;
    }
  }
}

TEST(MiniGames, ThatCantBePlayedAreRefusedWithTheirNames) {
  const Skins skins;
  const TemporaryFolder folder;
  // Each case replaces the first match of part in the shipped file. An empty part changes nothing,
  // for cases where the requested type or id is itself the mistake.
  const struct {
    const char *type, *id, *part, *replacement, *problem;
  } cases[] = {
      {"pipe", "pipe_money", "", "", "no such game"},
      {"flute", "pipe_honey", "", "", "Incorrect mini-game type: flute"},
      {"pipe", "pipe_honey", "cell1=\"3;5\"", "cell1=\"4;5\"", "no cell 4;5"},
      {"pipe", "pipe_honey", "size=\"84;84\"", "", "no size"},
      {"pipe", "pipe_honey", "connection0=\"UR\"", "connection0=\"UX\"", "leads to \"X\""},
      {"pipe", "pipe_honey", "rows_cols=\"4;6\"", "rows_cols=\"4;600000\"", "rows and columns"},
      {"rotamo", "rotamo_buttons", "id=\"heart\"", "id=\"\"", "at least three kinds"},
      {"rotamo", "rotamo_buttons", "rows_cols=\"8;8\"", "rows_cols=\"2;2\"", "no slide ever makes a run"},
      {"rotamo", "rotamo_buttons", "id=\"leaf\"", "id=\"root\"", "no picture"},
      {"rotamo", "rotamo_buttons", "num=\"3\"", "num=\"three\"", "Cannot convert value to UInt"},
      {"puzzle", "puzzle_portrait", "puzzle/mask", "puzzle/task", "no picture"},
      {"puzzle", "puzzle_portrait", "puzzle/mask", "postcard/mask", "smaller than its mask"},
      {"gears", "gears_clock", "finish point=\"8\"", "finish point=\"9\"", "no point9"},
      {"gears", "gears_clock", "gear=\"3\"", "gear=\"4\"", "no gear4"},
      {"gears", "gears_clock", " n=\"8\"", " n=\"0\"", "0 teeth"},
      {"gears", "gears_clock", "l0=\"14\" l1=\"9\" d=\"14\"", "", "no size"},
  };
  for (const auto& [type, id, part, replacement, problem] : cases) {
    std::string xml = *platform::read_file(boards);
    // Searches from the game's own element onwards, so that the same text in an earlier game isn't
    // hit. For pipe_money the inner search finds nothing and the outer one fails too; the search
    // below then gives 0, where an empty text is replaced by itself.
    std::size_t place = xml.find(part, xml.find("<" + std::string(id)));
    if (place == xml.npos) place = xml.find(part);  // shared by all games of the type
    // Catches a case whose text is no longer in the shipped file; replace() would throw for such a
    // position.
    ASSERT_NE(place, xml.npos) << part;
    xml.replace(place, std::string_view(part).size(), replacement);
    platform::replace_file(folder / "games.xml", xml);
    // Built outside the lambda on purpose: reading the file succeeds, and the refusal has to come
    // from create_game().
    const MiniGamesFile file(folder / "games.xml");
    EXPECT_THAT(
        [&] { file.create_game(type, id, {}); },
        ThrowsMessage<std::exception>(AllOf(HasSubstr("games.xml, " + std::string(id)), HasSubstr(problem))))
        << problem;
  }
  // Without a file it is the constructor that throws, before any game is asked for.
  EXPECT_ANY_THROW(MiniGamesFile(folder / "none.xml"));
}

}  // namespace
}  // namespace zarno::game::gui
