/*
 * Types, pastes and clicks in a text field of several lines and checks both the text and the line
 * in which the cursor is drawn. The field has room for three lines, and its width is measured with
 * the font so that "one two" fits and a further word wraps. CursorLine reads the finished frame,
 * which the window draws after every simulated key or click.
 */
#include "framework/widgets/edit_area.h"

#include <gmock/gmock.h>

#include "framework/sys_font.h"
#include "framework/widget_window.h"
#include "platform/keys.h"

namespace Plim {
namespace {

namespace key = platform::key;

class EditAreaTest : public ::testing::Test, private EditListener {
 protected:
  EditAreaTest() {
    area_->SetEditFont(font_);
    // The cursor is drawn in this colour too, and CursorLine searches for it.
    area_->SetColorAt(EditWidget::selection, {0, 255, 0});
    // Room for "one two" beside the scroll bar, and for three lines.
    area_->SetBounds({0, 0, font_->TextWidth(u"one two") + 16 + 8 + 4, 3 * font_->LineAdvance() + 8});
    window_.Widgets().AddChild(area_);
    window_.Widgets().SetFocusWidget(area_.get());
  }

  // The line where the cursor is seen; -1 when it isn't.
  int CursorLine() const {
    const std::uint32_t* const pixels = window_.Screen().PixelBits();
    const std::uint32_t* const end = pixels + 400 * area_->Height();
    const auto found =
        std::find_if(pixels, end, [](std::uint32_t pixel) { return (pixel & 0xFFFFFF) == 0xFF00; });
    // The lines begin 4 rows below the top. With a line advance of 16, a first green pixel in row
    // 20 would give (20 - 4) / 16 = 1.
    return found == end ? -1 : static_cast<int>((found - pixels) / 400 - 4) / font_->LineAdvance();
  }

  WidgetWindow window_;
  FontPtr font_ = std::make_shared<SysFont>("Arial", 10);
  // The cast has to be made here, because EditListener is a private base that make_shared has no
  // access to.
  std::shared_ptr<EditArea> area_ = std::make_shared<EditArea>(1, static_cast<EditListener&>(*this));
};

TEST_F(EditAreaTest, BreaksItsTextAndScrollsToTheCursor) {
  window_.Type(u"one two");
  EXPECT_EQ(CursorLine(), 0);
  window_.Type(u" six");
  EXPECT_EQ(CursorLine(), 1);
  window_.PressKey(key::enter);
  EXPECT_EQ(CursorLine(), 2);
  // The text now outgrows the three lines in view, so it scrolls and the cursor stays in the
  // lowest one.
  for (int i = 0; i < 5; ++i) window_.PressKey(key::enter);
  EXPECT_EQ(CursorLine(), 2);
  window_.Type(u"x");
  EXPECT_EQ(area_->GetEditText(), u"one two six\n\n\n\n\n\nx");
  // There are 8 lines by now: 7 steps reach the first, and the other two must change nothing.
  for (int i = 0; i < 9; ++i) window_.PressKey(key::up);
  EXPECT_EQ(CursorLine(), 0);
  window_.Widgets().HandleWheel(-1);
  window_.Step();
  EXPECT_EQ(CursorLine(), -1);
}

TEST_F(EditAreaTest, PastesEveryLine) {
  // The dummy driver of SDL needs no display. The variable is unset before the assertion can leave
  // the test, so later tests don't inherit it.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  std::string error;
  const auto desktop = platform::Window::open({.title = "", .hidden = true}, error);
  unsetenv("SDL_VIDEODRIVER");
  ASSERT_TRUE(desktop) << error;
  platform::set_clipboard_text("one\r\n\r\ntwo");
  window_.Type(u"\x16!");
  EXPECT_EQ(area_->GetEditText(), u"one\n\ntwo!");
}

TEST_F(EditAreaTest, MovesFromLineToLine) {
  // Up and down again ends at the start of "ten", because the column isn't kept across the empty
  // line. Home and Backspace on "six" delete the space at which the line was wrapped.
  struct Case {
    std::initializer_list<int> keys;
    std::u16string expected;
  };
  // Seen as "one two", "six", "" and "ten".
  for (const Case& each : {Case{{key::up}, u"one two six\nX\nten"},
                           {{key::up, key::up, key::end}, u"one two sixX\n\nten"},
                           {{key::up, key::up, key::up, key::end}, u"one twoX six\n\nten"},
                           {{key::up, key::up, key::home, key::backspace}, u"one twoXsix\n\nten"},
                           {{key::up, key::down, key::down}, u"one two six\n\nXten"}}) {
    area_->SetEditText(u"one two six\n\nten");
    window_.PressKey(key::end);
    for (const int key : each.keys) window_.PressKey(key);
    window_.Type(u"X");
    EXPECT_EQ(area_->GetEditText(), each.expected);
  }
  area_->SetEditText(u"one two six");
  window_.Step();
  window_.Click(5, 4 + font_->LineAdvance() / 2);
  window_.Type(u"X");
  // One and a half line advances below the margin is the middle of the second line, where the
  // click puts the cursor at the end.
  window_.Click(font_->TextWidth(u"one two"), 4 + font_->LineAdvance() * 3 / 2);
  window_.Type(u"Y");
  EXPECT_EQ(area_->GetEditText(), u"Xone two sixY");
}

}  // namespace
}  // namespace Plim
