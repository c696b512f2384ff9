#include "gui/mini_games/mini_game_screen.h"
#include "lib/exception.h"

namespace zarno::game::gui {

std::shared_ptr<MiniGameScreen> create_minigame_screen(ScreenSystem&, const std::string& type,
                                                       const std::string&) {
  throw_runtime_error("Incorrect mini-game type: " + type);
}

}  // namespace zarno::game::gui
