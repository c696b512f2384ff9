/*
 * Plays NamesProgram in two ways. The first two tests run it in a WidgetWindow within the test's
 * own process and look straight at its widgets, once along a fixed path and once with random
 * input. NamesWindowTest starts it as a separate program, steers it through its real window and
 * follows its state by waiting for the text it reports.
 */
#include <gmock/gmock.h>

#include <random>

#include "demo_test.h"
#include "framework/widget_window.h"
#include "framework/widgets/names_program.h"
#include "platform/files.h"
#include "platform/keys.h"

namespace Plim {
namespace {

namespace key = platform::key;

TEST(WidgetProgramTest, IsPlayed) {
  WidgetWindow window;
  NamesProgram program(window.Widgets());
  window.Type(u"Player 3b");
  window.Click(250, 70);
  // The new name goes in at index 3 of 13 lines, not at the end.
  EXPECT_EQ(program.list->GetLineText(3), u"Player 3b");
  EXPECT_EQ(program.list->SelectedLine(), 3);

  // Reads program.dialog afresh on each call, so it serves both questions.
  const auto click_yes = [&] {
    const Rect yes = program.dialog->Children()[0]->GetScreenBounds();
    window.Click(yes.x + 5, yes.y + 5);
  };
  window.Click(250, 130);
  // A weak pointer, since a shared one would keep the dialog alive and expired() would be false
  // below.
  const std::weak_ptr<Dialog> first = program.dialog;
  window.Click(250, 70);
  EXPECT_EQ(program.list->CountLines(), 13) << "the question comes first";
  click_yes();
  EXPECT_TRUE(first.expired());
  EXPECT_EQ(program.dialog->Id(), 2);
  click_yes();
  EXPECT_EQ(program.list->CountLines(), 0);
  EXPECT_EQ(program.dialog, nullptr);
  EXPECT_EQ(window.Widgets().FocusWidget(), program.edit.get());
}

TEST(WidgetProgramTest, BearsAnyPlayer) {
  WidgetWindow window;
  NamesProgram program(window.Widgets());
  std::mt19937 random(3);
  const auto draw = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
  constexpr int keys[] = {key::left, key::right, key::home, key::end, key::del, key::backspace, key::tab};
  for (int step = 0; step < 500; ++step) {
    switch (draw(6)) {
      case 0:
        // Presses and releases are drawn independently, so a second press, or a release with
        // nothing held, occurs too.
        window.Press(MouseButton::left, 1 + draw(2));
        break;
      case 1:
        window.Release();
        break;
      case 2:
        window.Type(std::u16string(1, static_cast<char16_t>(draw(3) == 0 ? 0x1A : u'a' + draw(26))));
        break;
      case 3:
        if (draw(2) == 0) window.HoldKey(draw(2) == 0 ? key::shift : key::control);
        // Just the modifiers are let go below; this key stays held and may be held again in a
        // later step.
        window.HoldKey(keys[draw(7)]);
        window.ReleaseKey(key::shift);
        window.ReleaseKey(key::control);
        break;
      case 4:
        window.Widgets().HandleWheel(draw(3) - 1);
        window.Step(draw(8));
        break;
      case 5:
        window.Move(draw(400), draw(200));
        break;
    }
    ASSERT_FALSE(::testing::Test::HasFailure()) << "step " << step;
  }
}

// The same program in a window of its own. It fails by itself when a frame isn't fully drawn.
class NamesWindowTest : public DemoTest {
 protected:
  NamesWindowTest() : DemoTest(platform::program_folder() + "/names") {}

  // In the actions, %1 refers to the window found by this search, and with --window the mouse
  // coordinates count from its corner.
  void Act(const std::string& actions) const { screen_.act("search --name '^Names$' " + actions); }
  void Click(int x, int y) const {
    Act("mousemove --window %1 " + std::to_string(x) + " " + std::to_string(y) + " click 1");
  }
};

TEST_F(NamesWindowTest, IsPlayedAndGoesOnWhereItWasLeft) {
  {
    Program names = Start({"-record"});
    names.wait_for("lines 12, selected -1, height 120, field '', in front");
    Act("windowmove 200 100 type Annaa");
    names.wait_for("field 'Annaa'");
    // BackSpace leaves Anna, which is copied and pasted to AnnaAnna. The undo goes back to Anna,
    // and the second paste gives AnnaAnna again.
    Act("key BackSpace shift+Home ctrl+c End ctrl+v ctrl+z End ctrl+v");
    names.wait_for("field 'AnnaAnna'");
    Click(250, 70);
    names.wait_for("lines 13, selected 0");
    Click(60, 50);
    names.wait_for("selected 1, height 120, field 'Player 1'");
    Act("mousemove --window %1 225 30 mousedown 1 mousemove --window %1 395 30 mouseup 1");
    names.wait_for("height 60");
    screen_.act("key F11 ctrl+alt+d F11 shift+F11 F10 F10 shift+F10 ctrl+F10 ctrl+F10");
    Click(250, 130);
    names.wait_for("question 1");
    Click(160, 121);
    names.wait_for("question 2");
    Click(300, 121);
    names.wait_for("field 'Player 1'");
    Act("key alt+Return");
    names.wait_for("full screen");

    // Started while the first still runs, a second one ends by itself with success.
    EXPECT_EQ(Start({"-record"}).finish(), EXIT_SUCCESS);
    screen_.act("key alt+F4");
    const std::string files = platform::user_data_folder() + "/Tests/Names/";
    const std::string last_words = names.wait_for("The demo ended");
    EXPECT_EQ(names.finish(), EXIT_SUCCESS);
    ExpectSameRun({demo_, last_words, files}, program_, screen_, "^Names$");
    EXPECT_EQ(platform::list_folder(files + "_screenshots").size(), 1u);
    EXPECT_TRUE(platform::exists(files + "_dump/imagelist.html"));
  }
  Program names = Start();
  // The names and the full screen were kept; the height, last seen at 60, the selection and the
  // field start afresh.
  names.wait_for("lines 13, selected -1, height 120, field '', full screen, in front");
  Act("key alt+Return");
  names.wait_for("field '', in front");
  screen_.act("key alt+F4");
  EXPECT_EQ(names.finish(), EXIT_SUCCESS);
}

}  // namespace
}  // namespace Plim
