#pragma once

#include <functional>
#include <string>
#include <utility>

#include "gui/screens/screen_system.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::game::gui {

// A screen of the game. It may have music of its own, which begins when the screen comes to the top; without
// any, what is playing goes on.
class BasicScreen : public vantel::BasicScreen {
 public:
  // How it comes in may stand at another node.
  BasicScreen(ScreenSystem& screens, const std::string& skin_path, const std::string& effect_path = {});

  ScreenSystem& screen_system() const { return screens_; }

  const std::string& playlist() const { return playlist_; }
  void set_playlist(const std::string& file_name, bool random);

  // Called once the screen has gone, however it went.
  void set_on_removed(std::function<void()> callback) { on_removed_ = std::move(callback); }

 protected:
  void on_activated() override;
  void on_removed() override;

 private:
  ScreenSystem& screens_;
  std::string playlist_;
  bool playlist_random_;
  std::function<void()> on_removed_;
};

}  // namespace zarno::game::gui
