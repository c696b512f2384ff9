/*
 * Tests lists that are linked as columns of one table, together with the scroll bar that moves
 * them. Adding, removing and sorting lines acts on both columns, and both highlight the same line,
 * while a click is reported by the list that was hit. The listener turns each call into a short
 * text, so one comparison covers the order of the calls as well as their values.
 */
#include "framework/widgets/list_widget.h"

#include <gmock/gmock.h>

#include "framework/widget_window.h"
#include "platform/text.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Listener final : ListListener {
  void OnListClicked(int id, int line, int clicks) override { Say("click", id, line * 10 + clicks); }
  void OnListClosed(int id) override { Say("closed", id, 0); }
  void OnListHiliteChanged(int id, int, int line) override { Say("hilite", id, line); }
  void Say(const std::string& what, int id, int number) {
    heard.push_back(std::to_string(id) + " " + what + " " + std::to_string(number));
  }
  // Hands over what was heard and empties the record, so that the next check starts afresh.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;
};

std::string Lines(const ListWidget& list) {
  std::string lines;
  for (int i = 0; i < list.CountLines(); ++i) lines += platform::to_narrow(list.GetLineText(i)) + " ";
  return lines;
}

// Lines are 20 pixels high, and five of them are seen.
class ListWidgetTest : public ::testing::Test {
 protected:
  ListWidgetTest() {
    for (ListWidget* list : {list_.get(), second_.get()}) list->SetLineHeight(20);
    // Five lines of 20 and a margin of 4 above and below make 108.
    list_->SetBounds({0, 0, 100, 108});
    second_->SetBounds({100, 0, 100, 108});
    bar_->SetBounds({200, 0, 16, 108});
    for (const auto& widget : std::initializer_list<std::shared_ptr<Widget>>{list_, second_, bar_})
      window_.Widgets().AddChild(widget);
    list_->SetScrollbar(bar_);
  }

  Listener listener_;
  WidgetWindow window_;
  std::shared_ptr<ListWidget> list_ = std::make_shared<ListWidget>(1, nullptr, &listener_);
  std::shared_ptr<ListWidget> second_ = std::make_shared<ListWidget>(2, nullptr, &listener_);
  // The bar takes a reference to the list as its listener, so the list has to be declared before
  // it.
  std::shared_ptr<ScrollbarWidget> bar_ = std::make_shared<ScrollbarWidget>(3, *list_);
};

TEST_F(ListWidgetTest, KeepsOrRestoresTheOrderOfItsLines) {
  list_->SetNextColumn(*second_);
  for (const char16_t* text : {u"b", u"d"}) list_->AddLine(text);
  // "c" is sorted in between "b" and "d" at 1. The second column gets "-" as its text for each new
  // line, so the rows stay paired.
  EXPECT_EQ(list_->AddLine(u"c", true), 1);
  EXPECT_EQ(list_->AddLine(u"e", true), 3);
  EXPECT_EQ(Lines(*list_), "b c d e ");
  EXPECT_EQ(Lines(*second_), "- - - - ");
  second_->RemoveLine(list_->FindLine(u"d"));
  EXPECT_EQ(list_->FindLine(u"d"), -1);
  EXPECT_EQ(Lines(*list_), "b c e ");

  const std::u16string numbers[] = {u"10", u"9", u"100"};
  for (int i = 0; i < 3; ++i) {
    list_->SetLineText(i, numbers[i]);
    second_->SetLineText(i, i == 0 ? u"z" : u"a");
  }
  // The rows compare like "100a", "10z" and "9a", with the second column's text right behind the
  // first.
  list_->SortLines(true);
  EXPECT_EQ(Lines(*list_), "100 10 9 ");
  // Padded to three places, the numbers sort by value. Once the next column comes first, "z" leads
  // in the descending order and 100 comes before 9 among the two rows with "a".
  list_->sort_pad_width = 3;
  list_->SortLines(true);
  EXPECT_EQ(Lines(*list_), "9 10 100 ");
  EXPECT_EQ(Lines(*second_), "a z a ");
  list_->next_column_sorts_first = true;
  list_->SortLines(false);
  EXPECT_EQ(Lines(*list_), "10 100 9 ");
}

TEST_F(ListWidgetTest, KnowsTheLineUnderThePointer) {
  list_->SetNextColumn(*second_);
  for (int i = 0; i < 20; ++i) list_->AddLine(u"line");
  window_.Move(50, 2);
  EXPECT_THAT(listener_.Heard(), ElementsAre("1 hilite 0", "2 hilite 0"));
  // The highlight is cleared in both columns before it is set again. Row 45 is line (45 - 4) / 20
  // = 2.
  window_.Click(150, 45);
  EXPECT_THAT(listener_.Heard(),
              ElementsAre("1 hilite -1", "2 hilite -1", "1 hilite 2", "2 hilite 2", "2 click 21"));

  window_.Click(50, 45);
  listener_.Heard();
  window_.Widgets().HandleWheel(-1);
  window_.Step();
  EXPECT_EQ(second_->HilitedLine(), 7) << "the lines move under the pointer";
  for (int i = 0; i < 5; ++i) window_.Widgets().HandleWheel(-1);
  EXPECT_EQ(bar_->ScrollValue(), 15);
  list_->ShowLine(18);
  EXPECT_EQ(bar_->ScrollValue(), 15);
  list_->ShowLine(6);
  list_->ShowLine(8);
  EXPECT_EQ(bar_->ScrollValue(), 6);
  // Half a line is 10 pixels: row 5 gives (5 - 4 + 10) / 20 = 0, and row 15 gives 21 / 20 = 1.
  bar_->SetScrollValue(0.5);
  listener_.Heard();
  window_.Click(50, 5);
  window_.Move(50, 15);
  EXPECT_THAT(listener_.Heard(),
              ElementsAre("1 hilite 0", "2 hilite 0", "1 click 1", "1 hilite 1", "2 hilite 1"));

  for (int i = 0; i < 19; ++i) list_->RemoveLine(0);
  EXPECT_TRUE(bar_->IsDisabled());
  window_.Press();
  window_.Release();
  EXPECT_THAT(listener_.Heard(), ElementsAre("1 hilite 0", "2 hilite 0", "1 click 1"));
  list_->RemoveAllLines();
  window_.Press();
  window_.Release();
  EXPECT_THAT(listener_.Heard(), IsEmpty());
  window_.Widgets().RemoveChild(*second_);
  EXPECT_THAT(listener_.Heard(), ElementsAre("2 closed 0"));
}

}  // namespace
}  // namespace Plim
