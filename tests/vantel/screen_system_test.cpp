#include "vantel/stack/screen_system.h"

#include <gmock/gmock.h>

#include <functional>
#include <string>

namespace zarno::screens {
namespace {

using ::testing::ElementsAre;

class ScreenSystemTest : public ::testing::Test {
 protected:
  // Notes what happens to it.
  class Noting : public Screen {
   public:
    Noting(ScreenSystemTest& test, std::string name)
        : Screen(test.system), test_(test), name_(std::move(name)) {}
    ~Noting() override { note("gone"); }

    std::function<void()> on_step = [] {};

   protected:
    void on_enabled() override { note("enabled"); }
    void on_disabled() override { note("disabled"); }
    void on_activated() override { note("activated"); }
    void on_deactivated() override { note("deactivated"); }
    void on_calculate(float) override {
      note("step");
      const auto act = on_step;
      act();
    }
    void on_removed() override { note("removed"); }
    void attach_widget() override { note("attached"); }
    void detach_widget() override { note("detached"); }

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

  std::vector<std::string> notes;
  ScreenSystem system;
};

TEST_F(ScreenSystemTest, CoversAndUncoversScreens) {
  system.push_screen(make("a"));
  EXPECT_EQ(system.top_screen(), nullptr);
  EXPECT_FALSE(system.actions_empty());
  EXPECT_THAT(step(), ElementsAre("a attached", "a activated", "a enabled", "a step"));

  system.push_modal_screen(make("b"));
  EXPECT_THAT(step(),
              ElementsAre("a deactivated", "b attached", "b activated", "b enabled", "a step", "b step"));
  EXPECT_TRUE(system.top_screen()->modal());

  system.push_screen(make("c"));
  EXPECT_THAT(step(), ElementsAre("b disabled", "b deactivated", "c attached", "c activated", "c enabled",
                                  "a step", "c step"));
  system.pop_screen();
  system.pop_screen();
  EXPECT_THAT(step(), ElementsAre("c disabled", "c deactivated", "c detached", "c removed", "b activated",
                                  "b enabled", "b disabled", "b deactivated", "b detached", "b removed",
                                  "a activated", "a step", "c gone", "b gone"));
  system.pop_screen();
  system.pop_screen();
  step();
  EXPECT_TRUE(system.empty());
}

TEST_F(ScreenSystemTest, LetsAScreenRemoveItselfInItsStep) {
  auto first = make("a");
  const std::weak_ptr<Screen> alive = first;
  first->on_step = [&] {
    system.pop_screen();
    system.push_screen(make("b"));
  };
  system.push_screen(std::move(first));
  step();
  EXPECT_FALSE(alive.expired());
  EXPECT_THAT(step(), ElementsAre("a disabled", "a deactivated", "a detached", "a removed", "b attached",
                                  "b activated", "b enabled", "b step", "a gone"));
}

TEST_F(ScreenSystemTest, MovesAScreenThatIsPushedAgain) {
  const auto a = make("a");
  system.push_screen(a);
  system.push_screen(make("b"));
  system.push_modal_screen(a);
  step();
  EXPECT_TRUE(a->is_top());
  EXPECT_TRUE(a->modal());
  EXPECT_THAT(step(), ElementsAre("b step", "a step"));
}

}  // namespace
}  // namespace zarno::screens
