/*
 * Tests a text field of one line through the keys, typed characters and mouse events that a player
 * would cause. Control characters stand for shortcuts: 0x3 copies, 0x16 pastes, 0x18 cuts and 0x1A
 * undoes. The listener can refuse a single character or a whole text, and the tests check that
 * typing and pasting respect it. Most results are read from the text itself, while the cursor is
 * found by counting pixels of its colour in the drawn frame.
 */
#include "framework/widgets/edit_widget.h"

#include <gmock/gmock.h>

#include "framework/sys_font.h"
#include "framework/widget_window.h"
#include "platform/keys.h"
#include "platform/text.h"

namespace Plim {
namespace {

namespace key = platform::key;

struct Listener final : EditListener {
  void OnEditEnter(int, const std::u16string& text) override { entered = text; }
  // Refuses one character by itself, whereas AcceptEditText judges the whole text that would
  // result, so "bad" fails at its last letter.
  bool AllowEditChar(int, char16_t unit) override { return unit != u'!'; }
  bool AcceptEditText(int, const std::u16string& text) override { return text.find(u"bad") == text.npos; }

  std::u16string entered;
};

class EditWidgetTest : public ::testing::Test {
 protected:
  EditWidgetTest() {
    edit_->SetEditFont(font_);
    edit_->SetBounds({10, 10, 200, 24});
    window_.Widgets().AddChild(edit_);
    window_.Widgets().SetFocusWidget(edit_.get());
  }

  // The held key stays down while the others are pressed and released one after another; 0 means
  // that none is held.
  void Press(std::initializer_list<int> keys, int held = 0) {
    if (held != 0) window_.HoldKey(held);
    for (const int key : keys) window_.PressKey(key);
    if (held != 0) window_.ReleaseKey(held);
  }
  // Where the middle of a character is on the screen, while nothing is scrolled.
  int PlaceOf(std::size_t index) const {
    const std::u16string_view text = edit_->GetEditText();
    // The mean of the widths before and after the character, from the text's left edge at 10 + 4.
    // Widths of 20 and 28 would give 14 + 24 = 38.
    return 14 + (font_->TextWidth(text.substr(0, index)) + font_->TextWidth(text.substr(0, index + 1))) / 2;
  }
  // The width of the cursor or the selection, above the letters.
  int CountMarked() const {
    // The top row of the font's height, centred in the 24 rows of the field. The count means
    // something only once the selection colour has been set to pure green.
    const int row = 10 + (24 - font_->HeightPixels()) / 2;
    const std::uint32_t* pixels = window_.Screen().PixelBits() + row * 400;
    return static_cast<int>(std::count_if(pixels, pixels + 400,
                                          [](std::uint32_t pixel) { return (pixel & 0xFFFFFF) == 0xFF00; }));
  }

  Listener listener_;
  WidgetWindow window_;
  FontPtr font_ = std::make_shared<SysFont>("Arial", 10);
  std::shared_ptr<EditWidget> edit_ = std::make_shared<EditWidget>(1, listener_);
};

TEST_F(EditWidgetTest, MovesAndSelects) {
  struct Case {
    int held;
    std::initializer_list<int> keys;
    std::u16string typed;
    std::u16string expected;
  };
  // Control moves by words, and a comma with its space belongs to the word before it. In the third
  // case Delete takes the "e" and Backspace the "l" before the last letter. In the last one Left
  // and Backspace do nothing at the start, and none of the characters after X gets in.
  const Case cases[] = {
      {key::shift, {key::right, key::right, key::right}, u"X", u"Xlo big, world"},
      {key::shift, {key::end}, u"X", u"X"},
      {0, {key::right, key::del, key::end, key::left, key::backspace}, u"X", u"Hllo big, worXd"},
      {key::control, {key::right}, u"X", u"Hello Xbig, world"},
      {key::control, {key::right, key::right}, u"X", u"Hello big, Xworld"},
      {key::control, {key::right, key::right, key::right, key::left}, u"X", u"Hello big, Xworld"},
      {0, {key::home, key::left, key::backspace}, u"X!\t\r\x1B\x1", u"XHello big, world"},
  };
  for (const Case& each : cases) {
    edit_->SetEditText(u"Hello big, world");
    // Home gives each case the same start and drops the selection that SetEditText leaves.
    Press({key::home});
    Press(each.keys, each.held);
    window_.Type(each.typed);
    EXPECT_EQ(edit_->GetEditText(), each.expected);
  }

  edit_->SetEditText(u"Hello");
  Press({key::home});
  Press({key::right, key::right}, key::shift);
  // Left without Shift goes to the start of the selection. One step back from the cursor at 2
  // would have given "HXello".
  Press({key::left});
  window_.Type(u"X");
  EXPECT_EQ(edit_->GetEditText(), u"XHello") << "the selection's start";
  Press({key::enter});
  EXPECT_EQ(listener_.entered, u"XHello");
  EXPECT_EQ(edit_->GetEditText(), u"XHello");
}

TEST_F(EditWidgetTest, UndoesStepByStep) {
  edit_->SetEditText(u"Name");
  window_.Type(u"\x1A");
  EXPECT_EQ(edit_->GetEditText(), u"Name") << "nothing was written yet";
  // The whole text is still selected after SetEditText, so "a" replaces "Name".
  window_.Type(u"abc");
  Press({key::backspace, key::backspace});
  EXPECT_EQ(edit_->GetEditText(), u"a");
  // Both backspaces are one step, and a second undo takes back the first: "a", "abc", then "a"
  // again.
  window_.Type(u"\x1A");
  EXPECT_EQ(edit_->GetEditText(), u"abc");
  window_.Type(u"\x1A");
  EXPECT_EQ(edit_->GetEditText(), u"a");
  window_.Type(u" ba");
  // "a bad" is refused, and this must not use up the undo step, which still leads back to the text
  // before " ba".
  window_.Type(u"d");
  EXPECT_EQ(edit_->GetEditText(), u"a ba") << "refused";
  window_.Type(u"\x1A");
  EXPECT_EQ(edit_->GetEditText(), u"a");
}

TEST_F(EditWidgetTest, CopiesCutsAndPastes) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  std::string error;
  const auto desktop = platform::Window::open({.title = "", .hidden = true}, error);
  unsetenv("SDL_VIDEODRIVER");
  ASSERT_TRUE(desktop) << error;

  edit_->SetEditText(u"Имя");
  window_.Type(u"\x3");
  EXPECT_EQ(platform::clipboard_text(), "Имя");
  Press({key::end});
  window_.Type(u"\x16\x16");
  EXPECT_EQ(edit_->GetEditText(), u"ИмяИмяИмя");
  Press({key::home}, key::shift);
  window_.Type(u"\x18");
  EXPECT_EQ(edit_->GetEditText(), u"");
  // The clipboard holds nine letters after the cut, and pasting keeps the first five.
  edit_->max_chars = 5;
  window_.Type(u"\x16");
  EXPECT_EQ(edit_->GetEditText(), u"ИмяИм");

  // The refused character is skipped and the line break ends the paste. The limit of 5 isn't the
  // reason, since "abcd" would fit.
  platform::set_clipboard_text("a!b\r\ncd");
  edit_->SetEditText(u"");
  window_.Type(u"\x16");
  EXPECT_EQ(edit_->GetEditText(), u"ab");

  // Copying must give the shown characters and not the hidden text.
  edit_->SetPasswordCharacter(u'*');
  Press({key::home}, key::shift);
  window_.Type(u"\x3");
  EXPECT_EQ(platform::clipboard_text(), "**");

  edit_->max_chars = -1;
  platform::set_clipboard_text(std::string(200'000, 'x'));
  // Handed over directly, without the update and the two full frames that Type would add. The
  // paste replaces the selected "ab", so the size is exactly that of the clipboard.
  window_.Widgets().HandleTypedChar(0x16);
  EXPECT_EQ(edit_->GetEditText().size(), 200'000u);
}

TEST_F(EditWidgetTest, KeepsToItsWidth) {
  edit_->max_pixels = font_->TextWidth(u"wwww");
  window_.Type(u"wwwwww");
  EXPECT_EQ(edit_->GetEditText(), u"wwww");
  // A new limit applies to the whole text at the next change: the four letters already there are
  // cut to two as well.
  edit_->width_checks = {{font_, font_->TextWidth(u"ww")}, {font_}};
  window_.Type(u"w");
  EXPECT_EQ(edit_->GetEditText(), u"ww");
}

TEST_F(EditWidgetTest, IsSelectedWithTheMouse) {
  struct Case {
    std::size_t from, to;
    int clicks;
    std::u16string expected;
  };
  // A double click selects a word. Dragging on afterwards moves the selection to the word under
  // the pointer and doesn't join the two, so the last case keeps "one".
  const Case cases[] = {
      {1, 3, 1, u"oX two"},  // from middle to middle
      {1, 1, 2, u"X two"},   // a word
      {6, 6, 2, u"one X"},   // the last one
      {1, 5, 2, u"one X"},   // the word where it ends
  };
  for (const Case& each : cases) {
    edit_->SetEditText(u"one two");
    // One pixel left of the middle puts the cursor before the character instead of after it.
    window_.Move(PlaceOf(each.from) - 1, 20);
    window_.Press(MouseButton::left, each.clicks);
    window_.Move(PlaceOf(each.to) - 1, 20);
    window_.Release();
    window_.Type(u"X");
    EXPECT_EQ(edit_->GetEditText(), each.expected);
  }
  EXPECT_EQ(window_.GetCursor().GetCursorNumber(), CursorNumber::text);
}

TEST_F(EditWidgetTest, ShowsTheCursorWhereverItIs) {
  edit_->SetColorAt(EditWidget::selection, {0, 255, 0});
  const auto expect_cursor = [&] { EXPECT_EQ(CountMarked(), 2); };
  // 60 characters are far wider than the field, so the text has to scroll for the cursor to stay
  // in view; 60 steps to the left lead back to the start.
  for (int i = 0; i < 30; ++i) {
    window_.Type(u"wi");
    expect_cursor();
  }
  for (int i = 0; i < 60; ++i) {
    Press({key::left});
    expect_cursor();
  }
  Press({key::end});
  expect_cursor();
  // Pressing and releasing End took two updates. With these 38 the cursor has been shown for 40,
  // and the next one hides it.
  window_.Step(38);
  expect_cursor();
  window_.Step(1);
  EXPECT_EQ(CountMarked(), 0);
  window_.Step(41);
  expect_cursor();

  for (const int width : {0, 7, 9, 12, 200}) {  // too narrow for a character
    edit_->SetBounds({10, 10, width, 24});
    window_.Step();
  }
  expect_cursor();
  window_.Widgets().SetFocusWidget(nullptr);
  window_.Step();
  EXPECT_EQ(CountMarked(), 0);
}

}  // namespace
}  // namespace Plim
