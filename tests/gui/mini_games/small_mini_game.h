#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "gui/mini_games/mini_games_file.h"
#include "lib/random.h"
#include "mini_game_player.h"
#include "platform/files.h"
#include "skins.h"
#include "temporary_folder.h"

namespace zarno::game::gui {

// Mini games from a few lines, with the pictures of the real ones.
class SmallMiniGame : public testing::Test {
 protected:
  SmallMiniGame() { game_random().seed(1); }

  // The element is called "game"; the others are shared by its type.
  template <class Game>
  std::unique_ptr<Game> make(const std::string& type, const std::string& elements) {
    platform::replace_file(folder_ / "games.xml", "<root>" + elements + "</root>");
    file_ = std::make_unique<MiniGamesFile>(folder_ / "games.xml");
    return std::unique_ptr<Game>(
        dynamic_cast<Game*>(file_->create_game(type, "game", player.table()).release()));
  }
  // One of those that are shipped.
  template <class Game>
  std::unique_ptr<Game> make_shipped(const std::string& type, const std::string& id) {
    return std::unique_ptr<Game>(
        dynamic_cast<Game*>(MiniGamesFile().create_game(type, id, player.table()).release()));
  }

  MiniGamePlayer player;

 private:
  Skins skins_;
  TemporaryFolder folder_;
  std::unique_ptr<MiniGamesFile> file_;
};

}  // namespace zarno::game::gui
