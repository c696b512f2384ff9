/*
 * Pins down the order in which a ScreenSystem calls the hooks of its screens. The tests queue
 * pushes and closes, which take effect in the next calculate(), and step() returns what the
 * screens noted up to the end of that call. The expected lists thus fix the order of the hooks as
 * well as the moment at which a screen is let go.
 */
#include "vantel/screens/screen_system.h"

#include <gmock/gmock.h>

#include <functional>
#include <string>

#include "vantel/screen_window.h"

namespace zarno::vantel {
namespace {

using ::testing::ElementsAre;

class ScreenSystemTest : public ::testing::Test {
 protected:
  // Notes what happens to it.
  class Noting : public BasicScreen {
   public:
    Noting(ScreenSystemTest& test, std::string name)
        : BasicScreen(test.system, {}), test_(test), name_(std::move(name)) {}
    ~Noting() override { note("gone"); }

    std::function<void()> on_step = [] {};

   protected:
    void on_enabled() override {
      BasicScreen::on_enabled();
      note("enabled");
    }
    void on_disabled() override {
      BasicScreen::on_disabled();
      note("disabled");
    }
    void on_activated() override {
      BasicScreen::on_activated();
      note("activated");
    }
    void on_deactivated() override { note("deactivated"); }
    void on_calculate(float dt) override {
      BasicScreen::on_calculate(dt);
      note("step");
      // Called through a copy, because a handler may replace on_step while it runs, and that would
      // destroy the function being executed.
      const auto act = on_step;
      act();
    }
    void on_removed() override { note("removed"); }

   private:
    void note(const std::string& what) { test_.notes.push_back(name_ + " " + what); }

    ScreenSystemTest& test_;
    std::string name_;
  };

  std::shared_ptr<Noting> make(const std::string& name) { return std::make_shared<Noting>(*this, name); }
  std::vector<std::string> step() {
    notes.clear();
    system.calculate(0.033f);
    return notes;
  }

  // Declared before window so that it outlives it: screens the window still holds at the end write
  // "gone" here from their destructors.
  std::vector<std::string> notes;
  ScreenWindow window;
  ScreenSystem& system = window.screens();
};

TEST_F(ScreenSystemTest, CoversAndUncoversScreens) {
  const auto a = make("a");
  auto b = make("b"), c = make("c");
  system.push_screen(a);
  EXPECT_EQ(system.top_screen(), nullptr);
  EXPECT_FALSE(system.actions_empty());
  EXPECT_THAT(step(), ElementsAre("a activated", "a enabled", "a step"));

  // A modal screen takes the activation from a but leaves it enabled, so a keeps stepping beneath.
  system.push_modal_screen(b);
  EXPECT_THAT(step(), ElementsAre("a deactivated", "b activated", "b enabled", "a step", "b step"));
  EXPECT_TRUE(system.top_screen()->modal());

  system.push_screen(c);
  EXPECT_THAT(step(),
              ElementsAre("b disabled", "b deactivated", "c activated", "c enabled", "a step", "c step"));
  // Giving up the test's own pointer leaves the system as the last owner, so "c gone" can show up
  // within the step.
  std::exchange(c, nullptr)->close();
  std::exchange(b, nullptr)->close();
  // Between the two closings b comes to the top for a moment. There is no "a enabled", as a was
  // never disabled, and both destructors wait until a has stepped.
  EXPECT_THAT(step(), ElementsAre("c disabled", "c deactivated", "c removed", "b activated", "b enabled",
                                  "b disabled", "b deactivated", "b removed", "a activated", "a step",
                                  "c gone", "b gone"));
  a->close();
  a->close();
  step();
  EXPECT_TRUE(system.empty());
}

TEST_F(ScreenSystemTest, AScreenClosesItselfAlone) {
  auto menu = make("menu");
  const auto question = make("question");
  system.push_screen(menu);
  // Captures a raw pointer: a shared one inside the screen's own member would keep the screen
  // alive for good, and menu is already null when this runs.
  menu->on_step = [&, self = menu.get()] {
    self->on_step = [] {};
    self->close();
    system.push_modal_screen(make("next"));
  };
  system.push_modal_screen(question);
  std::weak_ptr<Noting> alive = std::exchange(menu, nullptr);
  // The first step puts both screens up and runs the handler; the second brings "next" above
  // question while the menu's closing waits.
  step();
  step();
  EXPECT_FALSE(alive.expired()) << "what lies above must be answered first";
  EXPECT_FALSE(question->is_top());
  question->close();
  system.top_screen()->close();
  step();
  EXPECT_TRUE(system.empty());
  EXPECT_TRUE(alive.expired());
}

TEST_F(ScreenSystemTest, MovesAScreenThatIsPushedAgain) {
  const auto a = make("a");
  system.push_screen(a);
  system.push_screen(make("b"));
  // Since a is already in the stack, it moves above b and turns modal instead of standing there
  // twice.
  system.push_modal_screen(a);
  step();
  EXPECT_TRUE(a->is_top());
  EXPECT_TRUE(a->modal());
  EXPECT_THAT(step(), ElementsAre("b step", "a step"));
}

}  // namespace
}  // namespace zarno::vantel
