// Starts the game in one of its levels or mini games, to see and play it at once:
//
//   open_level attic
//   open_level attic 12
//   open_level pipe:pipe_honey
//
// It runs in the folder that holds the game's `data`, for a player called "Designer" if there is none. The
// number is the seed: with it everything is always the same.

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "core/saved_classes.h"
#include "game_app.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/mini_games/mini_game_screen.h"
#include "gui/play_field/game_screen.h"
#include "lib/random.h"
#include "logic/saved_classes.h"
#include "platform/text.h"

namespace {

using namespace zarno;
using namespace zarno::game;

class LevelApp final : public GameApp {
 public:
  LevelApp(std::string level, std::uint32_t seed) : level_(std::move(level)), seed_(seed) {}

  void SetUpApp() override {
    GameApp::SetUpApp();
    core::Session& session = screen_system()->session();
    if (!session.profiles().empty()) return;
    const auto designer = std::make_shared<core::Profile>("Designer");
    session.profiles().add(designer);
    session.log_in(designer);
  }

 private:
  void StepUntilUpdate() override {
    GameApp::StepUntilUpdate();
    gui::ScreenSystem& screens = *screen_system();
    if (opened_ || !dynamic_cast<gui::MainMenuScreen*>(screens.top_screen())) return;
    opened_ = true;
    const InternedString id = level_id(screens.session());
    screens.session().player()->progress().set_level_id_curr(id);
    game_random().seed(seed_);
    if (const std::size_t colon = level_.find(':'); colon != level_.npos) {
      screens.push_screen(
          gui::create_minigame_screen(screens, level_.substr(0, colon), level_.substr(colon + 1)));
    } else {
      screens.push_screen(std::make_shared<gui::GameScreen>(screens, gui::LevelInfo(id, level_)));
    }
  }

  // The campaign's level in which it is played.
  InternedString level_id(const core::Session& session) const {
    for (const InternedString id : session.campaign().level_ids()) {
      for (const core::LevelAction& action : session.campaign().level(id).actions) {
        const auto* const game = std::get_if<core::LevelActionData_Game>(&action);
        if (game && game->fname == level_) return id;
      }
    }
    return {};
  }

  std::string level_;
  std::uint32_t seed_;
  bool opened_ = false;
};

}  // namespace

int main(int argc, char** argv) {
  const auto seed = argc == 3 ? platform::parse_number<std::uint32_t>(argv[2]) : 1;
  if (argc < 2 || argc > 3 || !seed) {
    std::cerr << "open_level LEVEL|TYPE:MINI_GAME [SEED]: starts the game in a level or mini game\n";
    return 2;
  }
  try {
    logic::register_saved_classes();
    core::register_saved_classes();
    LevelApp app(argv[1], *seed);
    const std::string folder = "-changedir=" + std::filesystem::current_path().string();
    const char* const parameters[] = {folder.c_str()};
    app.ReadCommandLine(parameters);
    app.SetUpApp();
    app.RunApp();
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
