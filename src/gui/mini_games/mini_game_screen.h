#pragma once

#include <functional>
#include <memory>
#include <string>

#include "gui/screens/basic_screen.h"

namespace zarno::game::gui {

// A mini game on a screen of its own, from the moment when it is opened until the player has won or left it.
class MiniGameScreen : public BasicScreen {
 public:
  // Called when it has gone after a victory.
  virtual void set_complete_handler(std::function<void()> handler) = 0;
  // Called when the player leaves it.
  virtual void set_close_handler(std::function<void()> handler) = 0;

 protected:
  using BasicScreen::BasicScreen;
};

// The game of this type and id in "mini_games.xml". Throws when there is none, or when it can't be played.
std::shared_ptr<MiniGameScreen> create_minigame_screen(ScreenSystem& screens, const std::string& type,
                                                       const std::string& id);

}  // namespace zarno::game::gui
