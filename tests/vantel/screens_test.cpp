/*
 * Plays a menu and dialogs like a user would and checks what they heard and which colours were
 * painted. The fixture opens the menu, the tests queue mouse and key input, and window.step()
 * delivers it and repaints. Positions and colours come from the skin that SmallGame writes, where
 * the pictures are plain, so that a single pixel tells which picture is on show.
 */
#include <gmock/gmock.h>

#include <functional>

#include "vantel/controls/tooltip.h"
#include "vantel/screen_window.h"
#include "vantel/screens/logo_fader_screen.h"
#include "vantel/test_screens.h"

namespace zarno::vantel {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

class ScreensTest : public ::testing::Test {
 protected:
  ScreensTest() {
    window.screens().push_screen(menu);
    window.step();
  }

  // The dialog's corner in the window.
  static constexpr int dialog_x = 312;
  // The picture is 400 x 300 in a window of 1024 x 768, so the corner lies at (1024 - 400) / 2 =
  // 312 and (768 - 300) / 2 = 234.
  static constexpr int dialog_y = 234;

  std::shared_ptr<DialogScreen> open_dialog() {
    auto dialog = std::make_shared<DialogScreen>(window.screens());
    window.screens().push_modal_screen(dialog);
    window.step();
    return dialog;
  }

  // Comes first because the menu needs the skin when it is built, and so that the screens are gone
  // before the skins are released.
  SmallGame game;
  ScreenWindow window;
  std::shared_ptr<Menu> menu = std::make_shared<Menu>(window.screens());
};

TEST_F(ScreensTest, AnswerThePlayer) {
  // All five inputs wait in the queue for the one step below. Play covers 100 to 219 across and
  // 100 to 139 down, and the round button's corner is outside its mask, so that click falls
  // through to the menu as "click".
  window.click(110, 110);
  window.click(300, 100);  // in the picture's transparent corner
  window.click(350, 150);
  window.press_key(platform::key::enter);
  window.press_key(platform::key::escape);
  window.step();
  EXPECT_THAT(menu->heard, ElementsAre("play", "click", "round", "forward", "back"));
}

TEST_F(ScreensTest, ShowTheStateOfTheirButtons) {
  // Two pixels in from the button's corner, well away from its label in the middle.
  EXPECT_EQ(window.pixel(102, 102), 0x808080u);
  window.move(110, 110);
  window.step();
  EXPECT_TRUE(menu->play.cursor_over());
  EXPECT_EQ(window.pixel(102, 102), 0xC0C040u);
  window.press();
  window.step();
  EXPECT_EQ(window.pixel(102, 102), 0x40C040u);
  // Pressed on the button but released elsewhere, which counts as a click for neither the button
  // nor the menu.
  window.move(500, 500);
  window.release();
  window.step();
  EXPECT_THAT(menu->heard, IsEmpty());
  menu->play.set_enabled(false);
  // A disabled button does not take the click, so the menu beneath hears it.
  window.click(110, 110);
  window.step();
  EXPECT_EQ(window.pixel(102, 102), 0x404040u);
  EXPECT_THAT(menu->heard, ElementsAre("click"));
}

TEST_F(ScreensTest, NeverAnswerTwiceWhileTheyChange) {
  menu->quit.set_callback([&] {
    menu->heard.push_back("quit");
    window.screens().push_modal_screen(std::make_shared<DialogScreen>(window.screens()));
  });
  // Two clicks and a key arrive in one step. The first click queues the dialog, and from then on
  // the menu must not answer, although the dialog comes up only later in that step.
  window.click(110, 210);
  window.click(110, 210);
  window.press_key(platform::key::escape);
  window.step();
  EXPECT_THAT(menu->heard, ElementsAre("quit"));
  // The dialog has it all now.
  window.click(110, 110);
  window.press_key(platform::key::escape);
  window.step();
  EXPECT_THAT(menu->heard, ElementsAre("quit"));
  EXPECT_FALSE(menu->play.cursor_over());
}

TEST_F(ScreensTest, LetControlsGoInTheirOwnHandlers) {
  std::unique_ptr<ImagePushButton> button;
  const auto open = [&](std::function<void()> callback) {
    button = std::make_unique<ImagePushButton>(menu->control(), "menu/main/play");
    // Takes the menu's own button away, so that the click at (110, 110) reaches the new one, which
    // reads the same place from the skin.
    menu->play.detach();
    button->set_callback(std::move(callback));
    window.click(110, 110);
    window.step();
  };
  // The handler destroys the very button that is calling it; the two after it detach and hide
  // theirs. The last one shows that clicks still arrive afterwards.
  open([&] { button.reset(); });
  EXPECT_EQ(button, nullptr);
  open([&] { button->detach(); });
  open([&] { button->set_visible(false); });
  open([&] { menu->heard.push_back("here"); });
  EXPECT_THAT(menu->heard, ElementsAre("here"));
}

TEST_F(ScreensTest, LetGoWhatIsHeldWhenTheWindowLosesTheFocus) {
  window.move(110, 110);
  window.press();
  window.step();
  // The button drops from selected to active, as the cursor is still over it, and the later
  // release must not count as a click.
  window.hear({.kind = platform::EventKind::focus_lost});
  window.step();
  EXPECT_EQ(menu->play.state_kind(), ButtonFace::active);
  window.release();
  window.step();
  EXPECT_THAT(menu->heard, IsEmpty());
}

TEST_F(ScreensTest, StandInTheMiddleOverAShade) {
  const auto dialog = open_dialog();
  EXPECT_EQ(dialog->control().position(), (Point2<int>{dialog_x, dialog_y}));
  EXPECT_EQ(window.pixel(dialog_x, dialog_y), 0x806040u);
  // The shade halves each channel of the menu's 0x203040: 0x20 to 0x10, 0x30 to 0x18 and 0x40 to
  // 0x20.
  const std::uint32_t beneath = window.pixel(10, 10);
  EXPECT_EQ(beneath, 0x101820u);
  int changes = 0;
  dialog->tick.set_on_change([&] { ++changes; });
  dialog->tick.set_checked(true);
  // Five pixels into the tick, which stands at 300;40 in the dialog. Setting it from code was the
  // first change, and this click, which unticks it, is the second.
  window.click(dialog_x + 305, dialog_y + 45);
  window.step();
  EXPECT_EQ(changes, 2);
  EXPECT_FALSE(dialog->tick.checked());
  window.screens().top_screen()->close();
  window.step();
  EXPECT_EQ(window.pixel(10, 10), 0x203040u);
}

TEST_F(ScreensTest, KeepWhatIsTypedFromThoseBeneath) {
  const auto lower = open_dialog();
  lower->name.take_focus();
  window.type(u"a");
  open_dialog();
  window.type(u"b");
  // The closing waits for calculate(), so "b" is still delivered while the upper dialog is on top.
  // Afterwards the lower field has its focus back without asking, and takes "c" before another
  // step.
  window.screens().top_screen()->close();
  window.step();
  window.type(u"c");
  EXPECT_EQ(lower->name.text(), u"ac");
}

// Slides a picture of its screen to the right by 100 pixels an update. start() must come first, as
// on_draw() uses the picture made there.
class SlidingEffect : public PushScreenEffect {
 public:
  using PushScreenEffect::PushScreenEffect;

  void start() override {
    image_ = screen().create_screen_image();
    steps_ = 0;
  }
  // True while the effect goes on: the first two updates return true and the third ends it.
  bool update(float) override { return ++steps_ < 3; }
  void on_draw(Plim::Graphics& graphics) override { graphics.PasteImage(*image_, 100 * steps_, 0); }

 private:
  std::unique_ptr<Plim::MemoryImage> image_;
  int steps_ = 0;
};

TEST_F(ScreensTest, ComeInWithAnEffect) {
  auto dialog = std::make_shared<DialogScreen>(window.screens());
  dialog->set_push_effect(std::make_unique<SlidingEffect>(*dialog));
  window.screens().push_modal_screen(dialog);
  window.step();
  // The step that starts the effect does not update it yet, so the picture covers 0 to 399 and x =
  // 500 still shows the menu, without a shade. The next step moves it to 100 to 499.
  EXPECT_EQ(window.pixel(1, 1), 0x806040u);
  EXPECT_EQ(window.pixel(500, 1), 0x203040u);
  window.step();
  EXPECT_EQ(window.pixel(101, 1), 0x806040u);
  // Nobody hears the player meanwhile.
  window.click(110, 110);
  window.press_key(platform::key::escape);
  window.step(2);
  EXPECT_EQ(window.pixel(dialog_x, dialog_y), 0x806040u);
  EXPECT_THAT(menu->heard, IsEmpty());
  EXPECT_THAT(dialog->heard, IsEmpty());
  window.press_key(platform::key::escape);
  window.step();
  EXPECT_THAT(dialog->heard, ElementsAre("back"));
}

TEST_F(ScreensTest, FollowTheSkin) {
  // Holds nothing but the new position; the button must move as soon as the file is read, without
  // a step.
  game.write("skin.xml", R"(<menu><main><play position="1000;700"/></main></menu>)");
  skin().follow_files();
  EXPECT_EQ(menu->play.position(), (Point2<int>{1000, 700}));
}

TEST_F(ScreensTest, TurnTheirTooltips) {
  TextTooltip tip("menu/tip", u"A text that tells what to do");
  menu->control().add_child(tip);
  EXPECT_EQ(tip.padding().bottom, 12);
  const Dimensions2<int> size = tip.dimensions();
  // The skin's border has 4 above and 12 below. Turning swaps them, and the sum of 16 keeps the
  // height.
  tip.flip_vertically();
  EXPECT_EQ(tip.padding().top, 12);
  EXPECT_EQ(tip.dimensions(), size);
  EXPECT_TRUE(tip.on_top_screen());
  tip.detach();
  EXPECT_FALSE(tip.on_top_screen());
}

TEST_F(ScreensTest, FadeLogosOneAfterTheOther) {
  const auto logos = std::make_shared<LogoFaderScreen>(window.screens());
  int finished = 0;
  logos->add_logo(skin().node_image("menu/dialog/background-image"));
  logos->set_on_finished([&] { ++finished; });
  window.screens().push_screen(logos);
  // 30 steps of 0.033 make 0.99 seconds, when the logo stands fully visible on black. After 90
  // steps, 2.97 seconds, the callback must have come exactly once.
  window.step(30);
  EXPECT_EQ(window.pixel(500, 300), 0x806040u);
  EXPECT_EQ(window.pixel(10, 10), 0u);
  EXPECT_EQ(finished, 0);
  window.step(60);
  EXPECT_EQ(finished, 1);
}

}  // namespace
}  // namespace zarno::vantel
