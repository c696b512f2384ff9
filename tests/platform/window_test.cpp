/*
 * Opens real windows on a virtual X screen, plays the user through xdotool and checks the events
 * and state that Window reports. WindowTest keeps the screen and one window; a test sends its
 * actions, then hear() or wait_until() polls until the effect arrives or ten seconds have gone.
 * Both consume the events they pass, so a test has to ask for events in the order in which they
 * come. Two tests do without the fixture, as they need no desktop or one without a window manager.
 */
#include "platform/window.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <signal.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <stdexcept>

#include "platform/display.h"
#include "platform/keys.h"
#include "platform/virtual_screen.h"

namespace platform {

using ::testing::ElementsAre;

// It stands outside the unnamed namespace, beside Point, because the test library finds it by the
// type of its argument. The same holds for the comparison below.
void PrintTo(const Point& point, std::ostream* out) {
  *out << point.x << ", " << point.y;
}
bool operator==(const Point& a, const Point& b) {
  return a.x == b.x && a.y == b.y;
}

namespace {

class WindowTest : public ::testing::Test {
 protected:
  // Keys go to the window with the focus, so no test may type before it has it.
  WindowTest() {
    open({.title = "Test window"});
    wait_until([this] { return window_->focused(); });
  }

  void open(const WindowOptions& options) {
    std::string error;
    // The old window is gone before the new one opens. The caller fills in the options before
    // this, so they can still take its position.
    window_.reset();
    window_ = Window::open(options, error);
    if (!window_) throw std::runtime_error(error);
  }

  // What was heard up to the first event that fits; fails the test when none comes.
  std::vector<Event> hear_until(const std::function<bool(const Event&)>& fits) {
    std::vector<Event> heard;
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (std::chrono::steady_clock::now() < end) {
      while (const auto event = window_->poll()) {
        heard.push_back(*event);
        if (fits(*event)) return heard;
      }
      window_->wait(10);
    }
    throw std::runtime_error("the expected event never came");
  }

  Event hear(EventKind kind) {
    return hear_until([kind](const Event& event) { return event.kind == kind; }).back();
  }

  void wait_until(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!condition()) {
      if (std::chrono::steady_clock::now() > end) throw std::runtime_error("it never happened");
      // Polled events are dropped here, so one that a test means to hear must not be due yet.
      while (window_->poll()) {
      }
      window_->wait(10);
    }
  }

  void point_at(Point point, const std::string& then = {}) {
    // %1 is the window that the search found. The coordinates are pixels of the window, not design
    // points, and further actions follow in the same xdotool run.
    screen_.act("search --name 'Test window' mousemove --window %1 " + std::to_string(point.x) + " " +
                std::to_string(point.y) + " " + then);
  }

  // Declared before the window, so it is built first and outlives it.
  VirtualScreen screen_{2100, 1300};
  std::unique_ptr<Window> window_;
};

TEST_F(WindowTest, ClicksArriveAtTheDesignPointAtEverySize) {
  struct Case {
    Point window, click, design;
  };
  // At 1600 x 900 the scale is 900 / 768 = 1.171875 and the picture is 1200 wide. A click at 199
  // lies one pixel left of it, at -0.85 design points, which rounds down to -1. At 512 x 484 the
  // scale is 0.5, so 483 gives (483 - 50) * 2 = 866.
  const Case cases[] = {
      {{1024, 768}, {300, 200}, {300, 200}},   {{1600, 900}, {200, 0}, {0, 0}},  // bars of 200 at the sides
      {{1600, 900}, {1399, 899}, {1023, 767}}, {{1600, 900}, {199, 450}, {-1, 384}},
      {{512, 484}, {256, 50}, {512, 0}},  // bars of 50 above and below
      {{512, 484}, {511, 483}, {1022, 866}},
  };
  for (const Case& example : cases) {
    window_->set_size(example.window.x, example.window.y);
    wait_until([&] { return window_->size() == example.window; });
    point_at(example.click, "click 3");
    const Event press = hear(EventKind::mouse_down);
    EXPECT_EQ((Point{press.x, press.y}), example.design);
    EXPECT_EQ(press.button, MouseButton::right);
    EXPECT_EQ(window_->cursor_position(), example.design);
    hear(EventKind::mouse_up);
  }
}

TEST_F(WindowTest, MotionIsMergedAndWaitsForEverythingElse) {
  point_at({10, 10});
  hear(EventKind::mouse_move);
  std::string actions;
  for (int i = 0; i < 40; ++i) actions += "mousemove_relative 1 0 ";
  point_at({20, 20}, actions + "click 1 mousemove_relative 1 0");
  std::vector<EventKind> kinds;
  // Stops at the first move. If a move from before the click were reported in its place, the list
  // would hold that move alone.
  const Event last = hear_until([&](const Event& event) {
                       kinds.push_back(event.kind);
                       return event.kind == EventKind::mouse_move;
                     }).back();
  EXPECT_THAT(kinds, ElementsAre(EventKind::mouse_down, EventKind::mouse_up, EventKind::mouse_move));
  // 20 from the absolute move, 40 steps before the click and one after it.
  EXPECT_EQ((Point{last.x, last.y}), (Point{61, 20}));
}

TEST_F(WindowTest, TheWheelTurnsInNotchesAndAQuickSecondClickIsDouble) {
  point_at({100, 100},
           "click 4 click 4 click 5 click --repeat 3 --delay 20 1 mousemove_relative 30 0 click 1");
  std::vector<int> notches, doubles;
  hear_until([&](const Event& event) {
    if (event.kind == EventKind::mouse_wheel) notches.push_back(event.notches);
    if (event.kind == EventKind::mouse_down) doubles.push_back(event.double_click);
    return doubles.size() == 4;
  });
  EXPECT_THAT(notches, ElementsAre(1, 1, -1));
  // The third quick click starts a new count instead of making another double one, and the fourth
  // is 30 pixels away.
  EXPECT_THAT(doubles, ElementsAre(0, 1, 0, 0));
}

TEST_F(WindowTest, ThePointerShowsOnlyWhenCountAndCursorAllowIt) {
  const auto shows = [] { return SDL_ShowCursor(SDL_QUERY) == SDL_ENABLE; };
  // The count starts at 0 and the pointer shows from 0 upwards, so after -1, -2 and -1 it takes
  // one more call.
  EXPECT_EQ(window_->show_cursor(false), -1);
  EXPECT_EQ(window_->show_cursor(false), -2);
  EXPECT_EQ(window_->show_cursor(true), -1);
  EXPECT_FALSE(shows());
  window_->show_cursor(true);
  EXPECT_TRUE(shows());
  window_->set_cursor(SystemCursor::none);
  EXPECT_FALSE(shows());
  const std::vector<std::uint32_t> picture(32 * 32, 0xFFFFFFFF);
  window_->set_cursor(picture.data(), 32, 32, {11, 4});
  EXPECT_TRUE(shows());
}

TEST_F(WindowTest, KeysComeWithTheirCharacters) {
  struct Case {
    const char* typed;
    int key;
    std::u16string characters;
  };
  const Case cases[] = {
      {"a", 'A', u"a"},
      {"shift+a", 'A', u"A"},
      {"ctrl+c", 'C', u"\u0003"},
      {"ctrl+z", 'Z', u"\u001A"},
      {"ctrl+1", '1', u""},
      {"alt+x", 'X', u""},
      {"BackSpace", key::backspace, u"\b"},
      {"Tab", key::tab, u"\t"},
      {"Return", key::enter, u"\r"},
      {"Escape", key::escape, u"\u001B"},
      {"Delete", key::del, u""},
      {"F4", key::f4, u""},
      {"equal", key::equals, u"="},
      {"KP_Left", key::left, u""},
  };
  for (const Case& example : cases) {
    // F12 marks the end: what the tested key produces has been heard by then, and a key without a
    // character needs no waiting time.
    screen_.act(std::string("key ") + example.typed + " F12");
    int key = 0;
    std::u16string characters;
    hear_until([&](const Event& event) {
      if (event.kind == EventKind::character) characters += event.unit;
      if (event.kind != EventKind::key_down) return false;
      if (event.key == key::f12) return true;
      // A later key replaces an earlier one, so with shift+a the letter remains, not the modifier.
      key = event.key;
      return false;
    });
    EXPECT_EQ(key, example.key) << example.typed;
    EXPECT_EQ(characters, example.characters) << example.typed;
  }
}

TEST_F(WindowTest, AHeldKeyIsDownUntilItsReleaseOrTheLossOfFocus) {
  screen_.act("keydown d");
  hear(EventKind::key_down);
  EXPECT_TRUE(window_->key_is_down('D'));
  EXPECT_FALSE(window_->key_is_down('E'));
  window_->minimise();
  // The key is still held on the virtual keyboard, so this release has to come from the loss of
  // focus.
  hear(EventKind::key_up);
  EXPECT_FALSE(window_->key_is_down('D'));
  wait_until([this] { return window_->minimised() && !window_->focused(); });
  window_->raise();
  hear(EventKind::restored);
  EXPECT_FALSE(window_->minimised());
}

TEST_F(WindowTest, AClickCountsAlthoughTheButtonWasLetGoElsewhere) {
  point_at({100, 100}, "mousedown 1");
  hear(EventKind::mouse_down);
  window_->minimise();
  hear(EventKind::minimised);
  // The button goes up while the window is minimised; the next press must still be reported.
  screen_.act("mouseup 1");
  window_->raise();
  hear(EventKind::restored);
  hear(EventKind::exposed);
  point_at({200, 100}, "click 1");
  hear(EventKind::mouse_down);
  hear(EventKind::mouse_up);
}

TEST(Window, IsNotOpenedWhereNobodySeesIt) {
  setenv("DISPLAY", "", 1);
  std::string error;
  EXPECT_FALSE(Window::open({}, error));
  EXPECT_EQ(error, "there is no desktop");
  unsetenv("DISPLAY");
}

TEST(Window, FullScreenFillsTheScreenWithoutAWindowManager) {
  // 1200 x 900 has the aspect of the 1024 x 768 picture, so no bars remain and the count can ask
  // for all 1,080,000 pixels.
  const VirtualScreen screen(1200, 900, false);
  std::string error;
  const auto window = Window::open({.title = "Shown late", .hidden = true}, error);
  ASSERT_TRUE(window) << error;
  EXPECT_TRUE(window->set_full_screen(true));
  window->show(true);
  const auto display = Display::open(*window, {}, error);
  std::fill_n(display->pixels(), 1024 * 768, 0x102030u);
  std::size_t filled = 0;
  for (int tries = 0; tries < 100 && filled < 1200 * 900; ++tries) {
    window->wait(20);
    while (window->poll()) {
    }
    display->present();
    filled = static_cast<std::size_t>(std::ranges::count(screen.look(0, 0, 1200, 900), 0x102030u));
  }
  EXPECT_EQ(filled, 1200u * 900u);
}

TEST_F(WindowTest, TheDesktopAndASignalCanAskItToClose) {
  screen_.act("key alt+F4");
  hear(EventKind::close_request);
  while (const auto event = window_->poll()) EXPECT_NE(event->kind, EventKind::close_request);
  // Without a handler in place, the default action of SIGTERM would end the test program.
  kill(getpid(), SIGTERM);
  hear(EventKind::quit_request);
}

TEST_F(WindowTest, FullScreenFillsTheScreenAndTheOldWindowComesBack) {
  const Point before = window_->position();
  window_->set_full_screen(true);
  wait_until([this] { return window_->size() == Point{2100, 1300}; });
  EXPECT_TRUE(window_->full_screen());
  point_at({1050, 650}, "click 1");
  const Event press = hear(EventKind::mouse_down);
  EXPECT_EQ((Point{press.x, press.y}), (Point{512, 384}));
  window_->set_full_screen(false);
  wait_until([&] { return window_->size() == Point{1024, 768} && window_->position() == before; });
  EXPECT_FALSE(window_->full_screen());
  Point pointer{};
  SDL_GetGlobalMouseState(&pointer.x, &pointer.y);
  // Leaving full screen must not move the pointer. The window covered the whole screen, so the
  // click's position in it was also the position on the screen.
  EXPECT_EQ(pointer, (Point{1050, 650}));
}

// A position read from one window and given to the next must not creep by the height of the title bar.
TEST_F(WindowTest, ANewWindowStandsWhereTheOldOneStood) {
  window_->set_position({200, 150});
  wait_until([&] { return window_->position() == Point{200, 150}; });
  open({.title = "Test window", .position = window_->position()});
  wait_until([&] { return window_->focused(); });
  EXPECT_EQ(window_->position(), (Point{200, 150}));
}

}  // namespace
}  // namespace platform
