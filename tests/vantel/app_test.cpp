/*
 * Plays a small game from start to close through a real window on a virtual screen. SmallApp runs
 * the test's script in place of a step of the main loop, and the script in turn drives the real
 * steps through wait_until() while xdotool clicks and types. Callbacks on the screens write into
 * local variables, which the script waits for and checks. The app may quit once its stack of
 * screens is empty and no screen action is pending.
 */
#include "vantel/app/app.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <functional>

#include "framework/app/app_data_folder.h"
#include "platform/clock.h"
#include "platform/virtual_screen.h"
#include "vantel/test_screens.h"

namespace zarno::vantel {
namespace {

using ::testing::ElementsAre;

// A program with the screens of the small game. The script plays it from inside the main loop.
class SmallApp final : public App {
 public:
  explicit SmallApp(const SmallGame& game)
      : App({.product_name = "Small game",
             .window_title = "Small game",
             .width = 1024,
             .height = 768,
             .sound = false},
            "small") {
    // Kept in a variable because the parameters hold only a pointer into it.
    const std::string folder = "-changedir=" + game.folder.path();
    const char* const parameters[] = {folder.c_str()};
    ReadCommandLine(parameters);
    SetUpApp();
  }

  ScreenSystem* screen_system() override { return &screens_; }

  void play(std::function<void()> script) {
    script_ = std::move(script);
    RunApp();
  }
  void wait_until(const std::function<bool()>& condition) {
    const std::uint32_t start = platform::machine_ticks();
    while (!condition()) {
      // Unsigned subtraction gives the right span even when the ticks wrap round to 0.
      if (platform::machine_ticks() - start > 10'000) throw std::runtime_error("it never happened");
      // Named with its class: the virtual call would start the script again from inside itself.
      App::StepUntilUpdate();
    }
  }

  int asked_to_close = 0;

 protected:
  bool should_quit() override { return screens_.empty() && screens_.actions_empty(); }
  // Refuses, so a request to close is counted and the test goes on.
  bool may_close() override {
    ++asked_to_close;
    return false;
  }
  void StepUntilUpdate() override { script_(); }

 private:
  ScreenSystem screens_{Widgets()};
  std::function<void()> script_;
};

class AppTest : public ::testing::Test {
 protected:
  AppTest() {
    // Points the user's folders for settings and data at the game's folder, away from the real
    // ones.
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"})
      setenv(name, game_.folder.path().c_str(), 1);
    Plim::SetAppDataFolderName("player");
    std::filesystem::current_path(game_.folder.path());
  }
  // Leaves the game's folder before game_ is destroyed.
  ~AppTest() override { std::filesystem::current_path(old_folder_); }

  void act(const std::string& actions) const { screen_.act("search --name 'Small game' " + actions); }
  void click(int x, int y, const std::string& how = "click 1") const {
    act("mousemove --window %1 " + std::to_string(x) + " " + std::to_string(y) + " " + how);
  }

  std::filesystem::path old_folder_ = std::filesystem::current_path();
  SmallGame game_;
  VirtualScreen screen_{1100, 850};
};

TEST_F(AppTest, IsPlayedThroughItsWindow) {
  SmallApp app(game_);
  EXPECT_EQ(app.step_ms(), 33u);
  EXPECT_TRUE(platform::exists("config/small.cfg.xml"));
  ScreenSystem& screens = *app.screen_system();
  const auto menu = std::make_shared<Menu>(screens);
  const auto dialog = std::make_shared<DialogScreen>(screens);
  menu->play.set_callback([&] { screens.push_modal_screen(dialog); });
  menu->quit.set_callback([&] { screens.top_screen()->close(); });
  dialog->ok.set_callback([&] { screens.top_screen()->close(); });
  for (const char16_t* name : {u"Anna", u"Boris", u"Clara", u"Dora", u"Emil", u"Frieda", u"Gustav", u"Hanna"})
    dialog->list.add_line(name);
  int chosen = -1;
  dialog->list.set_on_select([&](int line) { chosen = line; });
  std::vector<std::u16string> typed;
  dialog->name.set_on_char([&] { typed.push_back(dialog->name.text()); });
  std::vector<bool> dragged;
  dialog->volume.set_on_change([&](int) { dragged.push_back(dialog->volume.dragging()); });

  screens.push_screen(menu);
  app.play([&] {
    app.wait_until([&] { return menu->is_top() && app.Window().Native().focused(); });
    // Two quick clicks, yet a single close later has to bring the menu back.
    click(110, 110, "click --repeat 2 --delay 10 1");
    app.wait_until([&] { return dialog->is_top(); });

    dialog->name.take_focus();
    act("type --delay 20 Io");
    app.wait_until([&] { return typed.size() == 2; });
    EXPECT_THAT(typed, ElementsAre(u"I", u"Io"));

    constexpr int x = 312, y = 234;
    click(x + 60, y + 110);
    app.wait_until([&] { return dialog->list.selected_index() == 1; });
    // One click selects the line without calling the on_select callback; the double click below
    // calls it.
    EXPECT_EQ(chosen, -1);
    act("click --repeat 2 --delay 50 1");
    app.wait_until([&] { return chosen == 1; });

    click(x + 45, y + 200, "mousedown 1");
    act("mousemove --window %1 412 434");
    // Moving with the button down reports a change while dragging; the release brings one more,
    // with dragging() false.
    app.wait_until([&] { return !dragged.empty(); });
    act("mouseup 1");
    app.wait_until([&] { return !dragged.back(); });
    EXPECT_TRUE(dragged.front());

    // Escape reaches the dialog as "back" and leaves it open; the click after it does the closing.
    screen_.act("key --clearmodifiers Escape");
    click(x + 50, y + 230);
    app.wait_until([&] { return menu->is_top(); });
    EXPECT_THAT(dialog->heard, ElementsAre("back"));

    screen_.act("key --clearmodifiers alt+F4");
    app.wait_until([&] { return app.asked_to_close == 1; });
    EXPECT_FALSE(app.IsClosed());
    // Closes the last screen, which lets should_quit() end the app.
    click(110, 210);
    app.wait_until([&] { return app.IsClosed(); });
  });
}

}  // namespace
}  // namespace zarno::vantel
