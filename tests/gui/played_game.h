#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <vector>

#include "core/saved_classes.h"
#include "game_app.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/players/new_player_screen.h"
#include "logic/saved_classes.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/virtual_screen.h"
#include "temporary_folder.h"
#include "vantel/screens/basic_screen.h"
#include "vantel/skin/skin.h"

namespace zarno::game {

// The game as it is shipped, without its logo, played by a script from inside the main loop.
class PlayedGame final : public GameApp {
 public:
  explicit PlayedGame(const VirtualScreen& screen, std::vector<const char*> parameters = {})
      : screen_(screen) {
    const std::string folder = "-changedir=" + std::filesystem::current_path().string();
    parameters.push_back(folder.c_str());
    ReadCommandLine(parameters);
    SetUpApp();
  }

  void play(std::function<void()> script) {
    script_ = std::move(script);
    RunApp();
  }
  void wait_until(const std::function<bool()>& condition, const char* what) {
    const std::uint32_t start = platform::machine_ticks();
    while (!condition()) {
      if (platform::machine_ticks() - start > 20'000)
        throw std::runtime_error(std::string("Never happened: ") + what);
      GameApp::StepUntilUpdate();
    }
  }
  // Until a screen of this kind is on top and answers the player.
  template <class Screen>
  Screen& wait_for() {
    Screen* screen = nullptr;
    wait_until(
        [&] {
          screen = dynamic_cast<Screen*>(screen_system()->top_screen());
          return screen && !screen_system()->is_changing() && Window().Native().focused();
        },
        typeid(Screen).name());
    return *screen;
  }

  // Anna has never been here before.
  void enter_new_player() {
    wait_for<gui::NewPlayerScreen>();
    type("Anna");
    key("Return");
    wait_for<gui::MainMenuScreen>();
  }

  // What is done arrives in the next steps.
  void key(const std::string& keys) { act("key --clearmodifiers --delay 20 " + keys); }
  void type(const std::string& text) { act("type --delay 20 " + text); }
  // The node of a control of the top screen.
  void click(const std::string& node, math::Point2<int> place = {12, 12}) {
    point_at(node, place);
    act("click 1");
  }
  // On the game's picture.
  void point_at(math::Point2<int> place) {
    // The window's picture is scaled.
    const platform::Point size = Window().Native().size();
    const auto x = place.x * size.x / 1024;
    const auto y = place.y * size.y / 768;
    act("search --name 'The Lantern Attic' mousemove --window %1 " + std::to_string(x) + " " +
        std::to_string(y));
  }
  void hold_button() { act("mousedown 1"); }
  void release_button() { act("mouseup 1"); }
  void click(math::Point2<int> place) {
    point_at(place);
    act("click 1");
  }
  void drag(math::Point2<int> from, math::Point2<int> to, int button = 1) {
    hold(from, button);
    let_go(to, button);
  }
  void hold(math::Point2<int> place, int button = 1) {
    point_at(place);
    act("mousedown " + std::to_string(button));
  }
  void let_go(math::Point2<int> place, int button = 1) {
    point_at(place);
    act("mouseup " + std::to_string(button));
  }
  void drag(const std::string& node, math::Point2<int> from, math::Point2<int> to) {
    point_at(node, from);
    act("mousedown 1");
    point_at(node, to);
    act("mouseup 1");
  }

 protected:
  void StepUntilUpdate() override { script_(); }

 private:
  void act(const std::string& actions) {
    screen_.act(actions);
    const std::uint32_t start = platform::machine_ticks();
    wait_until([&] { return platform::machine_ticks() - start > 100; }, "a moment");
  }
  void point_at(const std::string& node, math::Point2<int> place) {
    const auto& top = dynamic_cast<vantel::BasicScreen&>(*screen_system()->top_screen());
    const auto corner = top.control().position();
    const auto control = vantel::skin().position(node);
    point_at({corner.x + control.x + place.x, corner.y + control.y + place.y});
  }

  const VirtualScreen& screen_;
  std::function<void()> script_;
};

// The tutor has nothing to tell him any more, but for one lesson if it is given.
inline void teach_everything(core::CampaignPlayer& player, int except = -1) {
  constexpr int num_lessons = 24;
  for (int lesson = 0; lesson < num_lessons; ++lesson) {
    if (lesson != except) player.set_lesson_taught(lesson);
  }
}

// A player's machine on which the game was just installed.
class PlayedGameTest : public ::testing::Test {
 protected:
  static void SetUpTestSuite() {
    logic::register_saved_classes();
    core::register_saved_classes();
  }
  PlayedGameTest() {
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"}) {
      std::filesystem::create_directory(folder_ / name);
      setenv(name, (folder_ / name).c_str(), 1);
    }
    std::filesystem::create_directory_symlink(old_folder_ / "data", folder_ / "data");
    platform::replace_file(folder_ / "config/config.cfg.xml",
                           R"(<root><debug skip_logo="true" fast_game_loading="true"/></root>)");
    std::filesystem::current_path(folder_.path());
  }
  ~PlayedGameTest() override { std::filesystem::current_path(old_folder_); }

  // The program itself, beside the same data.
  std::string install_program() const {
    const std::string program = folder_ / "lantern_attic";
    setenv("ASAN_OPTIONS", "detect_leaks=0", 1);  // the system's libraries leave some
    std::filesystem::copy(platform::program_folder() + "/../src/main/lantern_attic", program);
    return program;
  }

  std::filesystem::path old_folder_ = std::filesystem::current_path();
  TemporaryFolder folder_;
  VirtualScreen screen_{1024, 768};
};

}  // namespace zarno::game
