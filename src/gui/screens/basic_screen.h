#pragma once

#include <string>

#include "gui/screens/screen_system.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::game::gui {

// A screen of the game. It may have music of its own, which begins when the screen comes to the top; without
// any, what is playing goes on.
class BasicScreen : public vantel::BasicScreen {
 public:
  BasicScreen(ScreenSystem& screens, const std::string& skin_path);

  ScreenSystem& screen_system() const { return screens_; }

  const std::string& playlist() const { return playlist_; }
  void set_playlist(const std::string& file_name, bool random);

 protected:
  void on_activated() override;

 private:
  ScreenSystem& screens_;
  std::string playlist_;
  bool playlist_random_;
};

}  // namespace zarno::game::gui
