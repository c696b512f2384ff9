#pragma once

#include <memory>
#include <string>

#include "lib/xml/xml_reader.h"
#include "vantel/mini_game/mini_game_base.h"

namespace zarno::game::gui {

// The boards of all mini games: "mini_games.xml" in the folder of the levels.
class MiniGamesFile {
 public:
  MiniGamesFile();
  // Throws when it can't be read.
  explicit MiniGamesFile(std::string name);

  const std::string& name() const { return name_; }
  // The node of the game's screen.
  std::string skin_path(const std::string& id) const;
  // Of the type "gears", "pipe", "puzzle" or "rotamo". Throws when there is no such game, or when it can't be
  // played; the message names the file and the game.
  std::unique_ptr<vantel::MiniGameBase> create_game(const std::string& type, const std::string& id,
                                                    vantel::MiniGameTable table) const;

 private:
  std::string name_;
  vantel::XmlReader reader_;
};

}  // namespace zarno::game::gui
