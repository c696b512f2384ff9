/*
 * Runs a whole PlimAppBase program on a virtual screen and plays it from inside its own main loop.
 * Play hands over a script, the first pass of the loop runs it, and the script keeps the program
 * going by calling WaitUntil or WaitFor. Input goes through the virtual screen to the real window,
 * and the overridden handlers record what arrives. The tests cover pace and idleness, what one run
 * leaves for the next, and a dialog that closes while its button is still being handled.
 */
#include "framework/app/plim_app_base.h"

#include <gmock/gmock.h>

#include <ctime>
#include <functional>
#include <stdexcept>

#include "framework/widget_window.h"
#include "platform/clock.h"
#include "platform/virtual_screen.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;

// A program that is played by its test: the script runs inside the main loop and goes on with it.
class PlayedApp final : public PlimAppBase {
 public:
  PlayedApp()
      : PlimAppBase({.product_name = "Test program",
                     .window_title = "Test program",
                     .registry_key = "Tests\\Program",
                     .width = 640,
                     .height = 480,
                     .sound = false,
                     .maximise_box = true}) {
    const char* const parameters[] = {"-changedir=."};
    ReadCommandLine(parameters);
    SetUpApp();
  }

  void Play(std::function<void()> script) {
    script_ = std::move(script);
    RunApp();
  }

  // Steps the program until the condition holds. The condition is looked at only between steps,
  // and ten seconds without success end the test with an exception.
  void WaitUntil(const std::function<bool()>& condition) {
    const std::uint32_t start = platform::machine_ticks();
    while (!condition()) {
      if (platform::machine_ticks() - start > 10'000) throw std::runtime_error("it never happened");
      // The qualified call matters: the override would start the script again from within itself.
      PlimAppBase::StepUntilUpdate();
      ++updates;
    }
  }
  void WaitFor(std::uint32_t milliseconds) {
    const std::uint32_t start = platform::machine_ticks();
    WaitUntil([&] { return platform::machine_ticks() - start >= milliseconds; });
  }

  bool active = true;
  double loaded = 0;
  int updates = 0;
  int frames = 0;
  std::vector<int> clicked;
  std::function<void(int)> on_click = [](int) {};
  std::function<void()> on_frame = [] {};

 protected:
  void StepUntilUpdate() override {
    script_();
    // The script is the whole run, so the loop must not come round to it a second time.
    CloseApp();
  }
  void PresentFrame() override {
    PlimAppBase::PresentFrame();
    ++frames;
    // The callback may put another one in its place while it runs. The copy keeps the running one
    // and its captures alive; OnButtonClick does the same.
    const auto look = on_frame;
    look();
  }
  void RunLoadingWork() override {
    // The count stops at 3 of 4 on purpose: when loading is done, the fraction must be 1 all the
    // same.
    loading_items_total_ = 4;
    loading_items_done_ = 3;
  }
  void OnLoadingDone() override { loaded = GetLoadingFraction(); }
  void OnAppActivated() override { active = true; }
  void OnAppDeactivated() override { active = false; }
  void OnButtonClick(int id) override {
    clicked.push_back(id);
    const auto answer = on_click;
    answer(id);
  }

 private:
  std::function<void()> script_;
};

class PlimAppBaseTest : public ::testing::Test {
 protected:
  PlimAppBaseTest() {
    // Settings and saved files go to the test's own folder, which programs started one after
    // another in the same test share.
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"})
      setenv(name, folder_.path().c_str(), 1);
  }
  ~PlimAppBaseTest() override {
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"}) unsetenv(name);
  }

  void Act(const std::string& actions) const { screen_.act("search --name 'Test program' " + actions); }

  TemporaryFolder folder_;
  VirtualScreen screen_{1000, 800};
};

TEST_F(PlimAppBaseTest, KeepsItsPaceAndRestsWhenNothingHappens) {
  PlayedApp app;
  app.Play([&] {
    app.WaitFor(500);
    app.updates = app.frames = 0;
    const std::clock_t start = std::clock();
    app.WaitFor(1500);
    // Processor time divided by the 1.5 seconds that passed, so 0.2 means a fifth of one
    // processor.
    const double busy = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / 1.5;
    EXPECT_NEAR(app.updates, 150, 8);
    EXPECT_LE(app.frames, 3);
    EXPECT_LT(busy, 0.2);
    RecordProperty("busy", std::to_string(busy));

    platform::sleep_ms(1000);
    app.updates = 0;
    app.WaitFor(1000);
    // 100 updates for the second itself and 20 for the 200 ms that are made up for after the
    // stall.
    EXPECT_NEAR(app.updates, 120, 8);

    screen_.rest(true);
    std::thread wake([&] {
      platform::sleep_ms(2500);
      screen_.rest(false);
    });
    app.updates = 0;
    app.WaitFor(3500);
    wake.join();
    // At full pace 3.5 seconds would bring 350 updates. The screen rests for the first 2.5 of
    // them.
    EXPECT_LT(app.updates, 250) << "nobody sees it";

    EXPECT_EQ(app.loaded, 1);
    std::thread([&] { app.CloseApp(); }).join();
    // A request from another thread takes effect only when the program's own loop goes on.
    EXPECT_FALSE(app.IsClosed());
    app.WaitUntil([&] { return app.IsClosed(); });
  });
}

TEST_F(PlimAppBaseTest, IsAsItWasLeftWhenStartedAgain) {
  platform::Point position{};
  {
    PlayedApp app;
    platform::Window& window = app.Window().Native();
    EXPECT_TRUE(app.PreviousRunEndedCleanly());
    app.Play([&] {
      app.WaitUntil([&] { return window.focused(); });
      app.Levels().SetMusicLevel(0.29);
      app.Levels().SetEffectsLevel(0.58);
      Act("windowmove 123 77");
      app.WaitFor(300);
      // Read back instead of taken as 123, 77, since the place that the window reports is what
      // later runs are compared with.
      position = window.position();
      Act("keydown alt");
      for (const bool full : {true, false}) {
        Act("key Return");
        app.WaitUntil([&] { return window.full_screen() == full; });
        app.WaitFor(300);
      }
      Act("keyup alt");
      // The title of a window is clicked twice to maximise it.
      screen_.act("mousemove " + std::to_string(position.x + 200) + " " + std::to_string(position.y + 8) +
                  " click --repeat 2 --delay 50 1");
      app.WaitUntil([&] { return window.full_screen(); });
      app.WaitFor(300);
      Act("key alt+Return");
      app.WaitUntil([&] { return !window.full_screen(); });
      app.WaitFor(300);
      app.SetWaitForVSync(true);

      window.minimise();
      app.WaitUntil([&] { return app.Levels().IsSilenced(); });
      std::atomic<bool> handed_over = false;
      // The second start has a thread of its own because the first program must keep stepping
      // meanwhile. It has to come back from being minimised, with its sound and its focus.
      std::thread second([&] {
        platform::SingleInstance copy("Test program");
        handed_over = !copy.is_first() && copy.hand_over();
      });
      app.WaitUntil([&] { return handed_over && !app.Levels().IsSilenced() && app.active; });
      second.join();
      EXPECT_FALSE(window.minimised());
      // This silence is the player's own choice, so the next run must still have it.
      app.Levels().PushSilence(Silence::player);
      Act("key alt+F4");
      app.WaitUntil([&] { return app.IsClosed(); });
    });
  }
  const auto expect_position = [&](PlayedApp& app) {
    const platform::Point now = app.Window().Native().position();
    EXPECT_EQ(now.x, position.x);
    EXPECT_EQ(now.y, position.y);
  };
  {
    // The braces end each program before the next one is made; only what was saved can carry over.
    PlayedApp app;
    EXPECT_TRUE(app.PreviousRunEndedCleanly());
    EXPECT_DOUBLE_EQ(app.Levels().GetMusicLevel(), 0.29);
    EXPECT_DOUBLE_EQ(app.Levels().GetEffectsLevel(), 0.58);
    EXPECT_TRUE(app.Levels().IsSilenced(Silence::player));
    EXPECT_TRUE(app.WaitsForVSync());
    app.Play([&] {
      app.WaitFor(300);
      EXPECT_TRUE(app.Window().IsWindowed());
      expect_position(app);
      EXPECT_FALSE(app.PassedDirect3DTest());
      app.Settings().set("", "Is3D", 0u);  // otherwise the program would ask at its end
      // This run ends in full screen with Direct3D, and the third must begin that way.
      app.ChangeScreenMode(false, true);
      EXPECT_TRUE(app.UsesDirect3D());
      app.WaitFor(300);
    });
  }
  PlayedApp app;
  app.Play([&] {
    app.WaitFor(300);
    EXPECT_FALSE(app.Window().IsWindowed());
    EXPECT_TRUE(app.UsesDirect3D());
    EXPECT_TRUE(app.PassedDirect3DTest());
    app.ChangeScreenMode(true, true);
    app.WaitFor(300);
    // The windowed position has outlasted a run that was closed in full screen.
    expect_position(app);
  });
}

TEST_F(PlimAppBaseTest, ADialogOpenedByAButtonMayCloseTheDialogOfThatButton) {
  PlayedApp app;
  const auto click_first_button = [&](int dialog) {
    const Rect button = app.Dialogs().FindDialog(dialog)->Children()[0]->GetScreenBounds();
    const std::string point = std::to_string(button.x + 9) + " " + std::to_string(button.y + 9);
    Act("mousemove --window %1 " + point + " click 1");
  };
  const auto expect_drawn = [&] { ExpectFullyDrawn(app.Widgets(), app.Window().ScreenImage()); };

  std::weak_ptr<Dialog> first;
  int answer = Dialog::unanswered;
  // Yes in dialog 1 arrives as 2001 and in dialog 2 as 2002. The first click opens the question,
  // closes its own dialog and waits for the answer in an inner loop.
  app.on_click = [&](int id) {
    if (id != 2001) return;
    app.on_click = [](int) {};
    const auto question =
        app.Dialogs().OpenDialog(2, true, {u"Really?", u"It is dark outside.", u""}, DialogButtons::yes_no);
    app.Dialogs().CloseDialog(1);
    // The loop that runs now is inside of the first button's handler.
    app.on_frame = [&] {
      // Only one frame of the inner loop clicks; without this each later frame would click again.
      app.on_frame = [] {};
      expect_drawn();
      click_first_button(2);
    };
    answer = app.RunUntilAnswered(*question, true);
    // Dialog 1 is closed but must still exist, as its button's handler hasn't returned. Once the
    // outer loop has gone on, it must be gone.
    EXPECT_FALSE(first.expired());
  };
  app.Play([&] {
    app.WaitUntil([&] { return app.Window().Native().focused(); });
    first = app.Dialogs().OpenDialog(1, true, {u"Leave?", u"", u""}, DialogButtons::yes_no);
    app.WaitFor(100);
    expect_drawn();
    click_first_button(1);
    // Both clicks are recorded inside a single outer step, so `answer` is set by the time this
    // condition is looked at again.
    app.WaitUntil([&] { return app.clicked.size() == 2; });
    EXPECT_EQ(answer, Dialog::yes_button);
    EXPECT_THAT(app.clicked, ElementsAre(2001, 2002));
    EXPECT_EQ(app.Dialogs().CountDialogs(), 0);
    app.WaitFor(100);
    EXPECT_TRUE(first.expired());
    expect_drawn();
  });
}

}  // namespace
}  // namespace Plim
