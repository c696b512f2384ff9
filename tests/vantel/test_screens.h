/*
 * Gives tests two screens with working controls and one list, `heard`, in which reactions can be
 * read back in the order they came. The base class writes a word when the hook for back, forward
 * or a click is called, and Menu's buttons add their own words to the same list through callbacks.
 * DialogScreen sets no callbacks here, so a test reaches its controls directly.
 */
#pragma once

#include "vantel/controls/edit_box.h"
#include "vantel/controls/image_check_button.h"
#include "vantel/controls/image_text_push_button.h"
#include "vantel/controls/list_box.h"
#include "vantel/controls/slidebar.h"
#include "vantel/controls/static_text.h"
#include "vantel/screens/basic_screen.h"
#include "vantel/small_game.h"

namespace zarno::vantel {

// Notes what the player does that no control has answered.
class TestScreen : public BasicScreen {
 public:
  TestScreen(ScreenSystem& screens, const std::string& path) : BasicScreen(screens, path) {}

  std::vector<std::string> heard;

 protected:
  void on_back() override { heard.push_back("back"); }
  void on_forward() override { heard.push_back("forward"); }
  void on_screen_click() override { heard.push_back("click"); }
};

class Menu : public TestScreen {
 public:
  explicit Menu(ScreenSystem& screens) : TestScreen(screens, "menu/main") {
    play.set_callback([this] { heard.push_back("play"); });
    quit.set_callback([this] { heard.push_back("quit"); });
    round.set_callback([this] { heard.push_back("round"); });
  }

  // Built after the TestScreen base, whose control() they need, and before the constructor's body,
  // which sets the callbacks.
  ImageTextPushButton play{control(), "menu/main/play"};
  ImageTextPushButton quit{control(), "menu/main/quit"};
  ImagePushButton round{control(), "menu/main/round"};
  StaticText title{control(), "menu/main/title"};
};

class DialogScreen : public TestScreen {
 public:
  explicit DialogScreen(ScreenSystem& screens) : TestScreen(screens, "menu/dialog") {}

  using BasicScreen::set_push_effect;

  ImageTextPushButton ok{control(), "menu/dialog/ok"};
  EditBox name{control(), "menu/dialog/name"};
  ListBox list{control(), "menu/dialog/list"};
  Slidebar volume{control(), "menu/dialog/volume"};
  ImageCheckButton tick{control(), "menu/dialog/tick"};
};

}  // namespace zarno::vantel
