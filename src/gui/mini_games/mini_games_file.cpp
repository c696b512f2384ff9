/*
 * Opens the XML file with the boards of the mini games and builds single games from it. The
 * constructor loads the document once, and later calls read from what was loaded. create_game()
 * checks that the game's node exists, picks the class by type and hands it the values of that node
 * along with the table.
 */
#include "gui/mini_games/mini_games_file.h"

#include "core/config.h"
#include "gui/mini_games/gears/gears.h"
#include "gui/mini_games/pipe/pipe_connection.h"
#include "gui/mini_games/puzzle/puzzle.h"
#include "gui/mini_games/rotamo/rotamo.h"
#include "lib/exception.h"
#include "lib/xml/xml_document.h"

namespace zarno::game::gui {
namespace {

std::unique_ptr<vantel::MiniGameBase> create(const std::string& type, const vantel::MiniGameValues& values,
                                             vantel::MiniGameTable table) {
  // The table is moved only in the branch that matches. An unknown type ends in the exception
  // below.
  if (type == "gears") return std::make_unique<gears::Gears>(values, std::move(table));
  if (type == "puzzle") return std::make_unique<puzzle::Puzzle>(values, std::move(table));
  if (type == "pipe") return std::make_unique<pipe::PipeConnection>(values, std::move(table));
  if (type == "rotamo") return std::make_unique<rotamo::Rotamo>(values, std::move(table));
  throw_exception("Incorrect mini-game type: " + type);
}

}  // namespace

MiniGamesFile::MiniGamesFile() : MiniGamesFile(core::config::levels_folder.value() + "/mini_games.xml") {}

MiniGamesFile::MiniGamesFile(std::string name) : name_(std::move(name)) {
  if (!reader_.load(name_)) throw_runtime_error("Could not load: " + name_);
}

std::string MiniGamesFile::skin_path(const std::string& id) const {
  return "menu/" + std::string(reader_.text(id + "/@screen_skin_name"));
}

std::unique_ptr<vantel::MiniGameBase> MiniGamesFile::create_game(const std::string& type,
                                                                 const std::string& id,
                                                                 vantel::MiniGameTable table) const {
  try {
    const auto& roots = reader_.document().roots();
    // The path starts with the name of the root: with a root "games" and the id "pipe_1" it is
    // "games/pipe_1". The test for an empty list comes first, as front() needs an element.
    vantel::demand(
        !roots.empty() && reader_.document().find_node(std::string(roots.front().name()) + "/" + id),
        "there is no such game");
    return create(type, {reader_, id}, std::move(table));
  } catch (const std::exception& error) {
    throw_runtime_error(name_ + ", " + id + ": " + error.what());
  }
}

}  // namespace zarno::game::gui
