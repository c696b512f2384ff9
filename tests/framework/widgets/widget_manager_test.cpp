/*
 * Drives a WidgetManager through a simulated window and checks what its widgets hear, where they
 * are hit and what they paint. Witness widgets all write to one list kept by the fixture, so the
 * order of events across widgets is checked as well. Heard() empties that list, and each
 * expectation covers what came since the last call. The last test does without it: it makes random
 * changes to painted panes and stops at the first failure.
 */
#include "framework/widgets/widget_manager.h"

#include <gmock/gmock.h>

#include <functional>
#include <random>

#include "framework/widget_window.h"
#include "framework/widgets/list_widget.h"
#include "platform/keys.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Writes down what it hears, in words like "a.press 3 4".
class Witness final : public Widget {
 public:
  Witness(std::string name, std::vector<std::string>& heard, const Rect& bounds)
      : name_(std::move(name)), heard_(heard) {
    SetBounds(bounds);
  }

  std::function<void()> on_press = [] {};
  std::function<void()> on_tick = [] {};

 protected:
  void Tick() override { on_tick(); }
  void TickFraction(double updates) override { Say("fraction", updates); }
  // Paints well past its own bounds, so that the pixels outside show whether it is clipped.
  void Paint(Graphics& graphics) override {
    graphics.UseColor({0, 200, 0});
    graphics.FillBox({-10, -10, 1000, 1000});
  }
  void PaintOverlay(Graphics& graphics) override {
    graphics.UseColor({200, 0, 0});
    graphics.FillBox({-20, 0, 10, 10});
  }
  void OnMouseEnter() override { Say("enter"); }
  void OnMouseLeave() override { Say("leave"); }
  void OnMousePress(int x, int y, MouseButton, int) override {
    Say("press", x, y);
    on_press();
  }
  void OnMouseDrag(int x, int y) override { Say("drag", x, y); }
  void OnMouseRelease(int x, int y, MouseButton) override { Say("release", x, y); }
  void OnFocusGained() override { Say("focus"); }
  void OnFocusLost() override { Say("blur"); }
  void OnCharTyped(char16_t unit) override { Say("char", static_cast<int>(unit)); }
  void OnKeyUp(int key) override { Say("up", key); }

 private:
  // Each number follows a space in the form that std::to_string gives it: an int as "5", a double
  // with six decimals, as in "fraction 0.500000".
  template <class... Numbers>
  void Say(const char* what, Numbers... numbers) {
    heard_.push_back(name_ + "." + what);
    ((heard_.back() += " " + std::to_string(numbers)), ...);
  }

  std::string name_;
  std::vector<std::string>& heard_;

 public:
  using Widget::SetOverlay;
};

class WidgetManagerTest : public ::testing::Test {
 protected:
  std::shared_ptr<Witness> Add(const std::string& name, const Rect& bounds, WidgetContainer* to = nullptr) {
    const auto widget = std::make_shared<Witness>(name, heard_, bounds);
    (to ? *to : widgets_).AddChild(widget);
    return widget;
  }
  std::vector<std::string> Heard() { return std::exchange(heard_, {}); }

  // The order counts: widgets_ is bound from window_, which must exist by then, and heard_ is
  // destroyed after window_, so widgets can still write to it while the window goes down.
  std::vector<std::string> heard_;
  WidgetWindow window_;
  WidgetManager& widgets_ = window_.Widgets();
};

TEST_F(WidgetManagerTest, WhoeverIsPressedKeepsTheMouseUntilAllButtonsAreFree) {
  const auto holder = std::make_shared<Widget>();
  holder->SetBounds({100, 50, 100, 100});
  widgets_.AddChild(holder);
  Add("a", {10, 10, 40, 40}, holder.get());
  Add("b", {0, 0, 50, 50});
  // On the screen a begins at 110, 60, so 115, 65 is 5, 5 to it. The later 20, 20 becomes -90,
  // -40: the widget that holds the mouse gets coordinates outside its bounds.
  window_.Move(115, 65);
  window_.Press();
  EXPECT_THAT(Heard(), ElementsAre("a.enter", "a.press 5 5"));
  window_.Press(MouseButton::right);
  window_.Move(20, 20);
  // The right button is still down, so b isn't entered yet, although the pointer is over it.
  window_.Release();
  EXPECT_THAT(Heard(), ElementsAre("a.press 5 5", "a.leave", "a.drag -90 -40", "a.release -90 -40"));
  window_.Release(MouseButton::right);
  EXPECT_THAT(Heard(), ElementsAre("a.release -90 -40", "b.enter"));

  // So does the empty space.
  window_.Move(300, 250);
  window_.Press();
  window_.Move(20, 20);
  EXPECT_THAT(Heard(), ElementsAre("b.leave"));
  window_.Release();
  EXPECT_THAT(Heard(), ElementsAre("b.enter"));
}

TEST_F(WidgetManagerTest, OnlyWhatIsSeenAndAllowedIsHit) {
  const auto below = Add("below", {0, 0, 100, 100});
  const auto above = Add("above", {0, 0, 100, 100});
  const auto at = [&](int x, int y) { return widgets_.WidgetUnderPoint(x, y); };
  EXPECT_EQ(at(50, 50), above.get());
  EXPECT_EQ(at(100, 50), nullptr);
  above->insets.left = 20;
  EXPECT_EQ(at(19, 50), below.get());
  const auto inner = Add("inner", {90, 0, 50, 50}, above.get());
  EXPECT_EQ(at(95, 10), inner.get());
  EXPECT_EQ(at(105, 10), nullptr) << "it is cut off there";
  // This leaves out the widget itself but not its children, while hiding it takes the children
  // along.
  above->mouse_visible = false;
  EXPECT_EQ(at(95, 10), inner.get());
  EXPECT_EQ(at(50, 50), below.get());
  above->SetShown(false);
  EXPECT_EQ(at(95, 10), below.get());
  below->SetDisabledState(true);
  EXPECT_EQ(at(95, 10), nullptr);
}

TEST_F(WidgetManagerTest, APopupGoesWithTheFirstPressOutsideOfIt) {
  Add("below", {0, 0, 100, 100});
  const auto popup = std::make_shared<Witness>("popup", heard_, Rect{50, 0, 50, 50});
  widgets_.SetPopupWidget(popup);
  window_.Click(60, 10);
  EXPECT_EQ(popup->Manager(), &widgets_);
  Heard();
  // One click does two things: it takes the popup away and still reaches the widget below as a
  // normal press.
  window_.Click(60, 60);
  EXPECT_EQ(popup->Manager(), nullptr);
  EXPECT_THAT(Heard(), ElementsAre("popup.leave", "below.enter", "below.press 60 60", "below.release 60 60"));
}

TEST_F(WidgetManagerTest, TheHoverFollowsWidgetsUnderARestingPointer) {
  const auto a = Add("a", {0, 0, 50, 50});
  window_.Move(60, 20);
  a->hand_cursor = true;
  a->MoveTo(40, 0);
  // The pointer hasn't moved since a came under it; the hover is looked up again during Step.
  window_.Step();
  EXPECT_EQ(window_.GetCursor().GetCursorNumber(), CursorNumber::hand);
  a->SetDisabledState(true);
  EXPECT_EQ(window_.GetCursor().GetCursorNumber(), CursorNumber::arrow);
  a->SetDisabledState(false);
  window_.Step();
  a->SetShown(false);
  window_.Step();
  EXPECT_THAT(Heard(), ElementsAre("a.enter", "a.leave", "a.enter", "a.leave"));

  const auto lines = std::make_shared<ListWidget>(1, nullptr);
  lines->AddLine(u"under the pointer");
  lines->SetBounds({0, 0, 100, 100});
  widgets_.AddChild(lines);
  window_.Step();
  EXPECT_EQ(lines->HilitedLine(), 0);
}

TEST_F(WidgetManagerTest, OnlyWhoIsSeenAndFreeHearsTheKeys) {
  const auto field = Add("field", {0, 0, 50, 50});
  const auto question = Add("question", {0, 0, 50, 50});
  const auto can_have_it = [&] {
    widgets_.SetFocusWidget(field.get());
    return widgets_.FocusWidget() == field.get();
  };
  EXPECT_TRUE(can_have_it());
  widgets_.PushModalLayer(*question);
  EXPECT_FALSE(can_have_it());
  // field had the focus before the modal layer and would get it back. As it is disabled by then,
  // nobody has the focus.
  field->SetDisabledState(true);
  widgets_.PopModalLayer(*question);
  EXPECT_EQ(widgets_.FocusWidget(), nullptr);
  EXPECT_FALSE(can_have_it());
  field->SetDisabledState(false);
  EXPECT_TRUE(can_have_it());
  Heard();
  // Hiding silences the focused widget without taking its focus: once shown, it hears 'b', code
  // 98, with no new "focus" in between.
  field->SetShown(false);
  widgets_.HandleTypedChar(u'a');
  EXPECT_THAT(Heard(), IsEmpty());
  field->SetShown(true);
  widgets_.HandleTypedChar(u'b');
  EXPECT_THAT(Heard(), ElementsAre("field.char 98"));

  // Witness doesn't write down key presses, so just the character and the release could show up.
  // With control down, the character goes to the target instead of the focused field, and neither
  // of them hears the release of tab.
  widgets_.ctrl_tab_target = question;
  widgets_.HandleKeyPress(platform::key::control);
  widgets_.HandleKeyPress(platform::key::tab);
  widgets_.HandleTypedChar(platform::key::tab);
  widgets_.HandleKeyRelease(platform::key::tab);
  EXPECT_THAT(Heard(), ElementsAre("question.char 9"));
}

TEST_F(WidgetManagerTest, FlagsSwitchWhatHappensToWidgets) {
  const auto holder = Add("holder", {100, 100, 50, 50});
  const auto inner = Add("inner", {10, 10, 20, 20}, holder.get());
  const auto top = Add("top", {200, 100, 50, 50});
  int ticks = 0;
  inner->on_tick = [&] { ++ticks; };
  // Each look takes one Step, so the ticks grow with it. The screen is 400 pixels wide, and the
  // mask leaves the three colour bytes.
  const auto seen = [&](int x, int y) {
    window_.Step();
    return window_.Screen().PixelBits()[y * 400 + x] & 0xFFFFFF;
  };
  EXPECT_EQ(seen(95, 95), 0u);
  EXPECT_EQ(seen(115, 115), 0x00C800u);
  EXPECT_EQ(ticks, 2);
  widgets_.TickAllFraction(0.5);
  EXPECT_THAT(Heard(),
              ElementsAre("holder.fraction 0.500000", "inner.fraction 0.500000", "top.fraction 0.500000"));

  // The change passes down to the children: inner stops ticking and can't be hit either. An empty
  // change brings the clipping back.
  holder->SetFlagChange({.remove = widget_flag::update | widget_flag::clip | widget_flag::mouse});
  EXPECT_EQ(seen(95, 95), 0x00C800u);
  EXPECT_EQ(ticks, 2);
  EXPECT_EQ(widgets_.WidgetUnderPoint(115, 115), nullptr);
  holder->SetFlagChange({});
  EXPECT_EQ(seen(95, 95), 0u);

  // The flag is taken from what lies behind top, which is still drawn itself. The hit test isn't
  // affected and still finds inner.
  widgets_.PushModalLayer(*top, {.remove = widget_flag::draw});
  EXPECT_EQ(seen(115, 115), 0u);
  EXPECT_EQ(seen(210, 110), 0x00C800u);
  EXPECT_EQ(widgets_.WidgetUnderPoint(115, 115), inner.get());
  widgets_.PopModalLayer(*top);
  widgets_.SetInactiveFlagChange({.remove = widget_flag::update});
  ticks = 0;
  widgets_.HandleAppDeactivated();
  window_.Step();
  EXPECT_EQ(ticks, 0);
  widgets_.HandleAppActivated();

  // Over the widget beside it, unless that one is of a higher layer.
  top->SetOverlay(0);
  // The overlay box of top covers x 180 to 189 and holder now covers 150 to 199, so both claim the
  // pixel at 185. Bringing holder to the front doesn't change the winner.
  holder->MoveTo(150, 100);
  EXPECT_EQ(seen(185, 105), 0xC80000u);
  widgets_.MoveChildToFront(*holder);
  EXPECT_EQ(seen(185, 105), 0xC80000u);
  holder->overlay_layer = 1;
  widgets_.InvalidateAll();
  EXPECT_EQ(seen(185, 105), 0x00C800u);
}

TEST_F(WidgetManagerTest, AModalWidgetKeepsInputFromThoseBehindIt) {
  const auto below = Add("below", {0, 0, 100, 100});
  below->wants_focus = true;
  window_.Move(10, 10);
  window_.Press();
  const auto first = Add("first", {50, 0, 50, 50});
  first->wants_focus = true;
  Heard();
  // The button is still down. below is sent the release that would otherwise be missing, and then
  // loses the focus.
  widgets_.PushModalLayer(*first);
  EXPECT_THAT(Heard(), ElementsAre("below.leave", "below.release 10 10", "below.blur"));
  window_.Click(10, 10);
  EXPECT_THAT(Heard(), IsEmpty());

  window_.Click(60, 10);
  const auto second = Add("second", {0, 0, 20, 20});
  widgets_.PushModalLayer(*second);
  Add("tip", {200, 0, 20, 20});
  Heard();
  window_.Click(60, 10);
  window_.Click(210, 10);
  EXPECT_THAT(Heard(), ElementsAre("tip.enter", "tip.press 10 10", "tip.release 10 10"));

  // The lower one goes first; then the focus returns to where it was before both.
  widgets_.RemoveChild(*first);
  EXPECT_EQ(widgets_.FocusWidget(), nullptr);
  widgets_.RemoveChild(*second);
  EXPECT_EQ(widgets_.FocusWidget(), below.get());
}

TEST_F(WidgetManagerTest, TheFocusMovesWithTabAndPausesWithTheProgram) {
  const auto a = Add("a", {0, 0, 50, 50});
  const auto b = Add("b", {50, 0, 50, 50});
  a->tab_next = b;
  b->tab_previous = a;
  widgets_.SetFocusWidget(a.get());
  window_.PressKey(platform::key::tab);
  window_.HoldKey(platform::key::shift);
  window_.HoldKey(platform::key::tab);
  EXPECT_THAT(Heard(), ElementsAre("a.focus", "a.blur", "b.focus", "b.up 9", "b.blur", "a.focus"));
  // Keys still held are released to the focused widget before it loses the focus: 9 is tab, and 16
  // is shift, which was pressed while b had the focus.
  widgets_.HandleAppDeactivated();
  EXPECT_THAT(Heard(), ElementsAre("a.up 9", "a.up 16", "a.blur"));
  EXPECT_FALSE(a->HasFocus());
  widgets_.HandleAppActivated();
  EXPECT_TRUE(a->HasFocus());
}

TEST_F(WidgetManagerTest, WidgetsMayRemoveThemselvesAndOthersAtAnyTime) {
  auto holder = Add("holder", {0, 0, 100, 100});
  auto a = Add("a", {0, 0, 50, 50}, holder.get());
  auto b = Add("b", {50, 0, 50, 50}, holder.get());
  std::vector<std::string> ticked;
  a->on_tick = [&] {
    ticked.push_back("a");
    // The move puts a after b in the list, where a plain walk would reach it a second time. The
    // nested TickAll is an update of its own in the new order, so the outer one gives a, b and the
    // nested one b, a.
    if (ticked.size() == 1) holder->MoveChildToFront(*a);
  };
  b->on_tick = [&] {
    ticked.push_back("b");
    if (ticked.size() == 2) widgets_.TickAll();  // as a modal dialog would
  };
  widgets_.TickAll();
  EXPECT_THAT(ticked, ElementsAre("a", "b", "b", "a")) << "nobody twice in one update";

  const std::weak_ptr<Widget> gone = a;
  a->wants_focus = true;
  // This function is a member of a, so destroying a here would destroy the running handler. With
  // all the test's pointers dropped, the widget has to be kept until the call returns. The
  // handlers capture by reference, so none keeps its own widget alive.
  a->on_press = [&] {
    widgets_.RemoveChild(*holder);
    holder->RemoveAllChildren();
    holder.reset();
    a.reset();
    b.reset();
    EXPECT_FALSE(gone.expired()) << "its handler still runs";
  };
  window_.Move(10, 10);
  widgets_.HandleMousePress(10, 10, MouseButton::left, 1);
  // a wants the focus, but it was removed during its own press and mustn't receive it.
  EXPECT_EQ(widgets_.FocusWidget(), nullptr);
  window_.Step();
  EXPECT_TRUE(gone.expired());
}

TEST_F(WidgetManagerTest, ChildrenStayInTheOrderOfTheirPriority) {
  const auto name = [&] {
    std::string names;
    for (const auto& child : widgets_.Children()) names += std::to_string(child->Width());
    return names;
  };
  std::vector<std::shared_ptr<Widget>> all;
  for (const int priority : {0, 5, 0, 0}) {
    all.push_back(std::make_shared<Widget>());
    all.back()->priority = priority;
    all.back()->SetBounds({0, 0, static_cast<int>(all.size()), 1});
    widgets_.AddChild(all.back());
  }
  // The digits are widths, from back to front. Widget 2 has priority 5 and stays last: moving it
  // to the back changes nothing, and placing 1 in front of it brings 1 only to the front of its
  // equals.
  EXPECT_EQ(name(), "1342");
  widgets_.MoveChildToFront(*all[0]);
  EXPECT_EQ(name(), "3412");
  widgets_.MoveChildToBack(*all[1]);
  EXPECT_EQ(name(), "3412");
  widgets_.PlaceChildBehind(*all[0], *all[2]);
  EXPECT_EQ(name(), "1342");
  widgets_.PlaceChildInFront(*all[0], *all[1]);
  EXPECT_EQ(name(), "3412");
}

class Pane final : public Widget {
 public:
  explicit Pane(const Color& color) : color_(color) { opaque = color.alpha == 255; }

 protected:
  void Paint(Graphics& graphics) override {
    graphics.UseColor(color_);
    graphics.FillBox({-5, -5, Width() + 10, Height() + 10});  // is cut
    graphics.UseColor({color_.blue, color_.red, color_.green, 200});
    graphics.OutlineBox({3, 3, Width() - 7, Height() - 7});
  }

 private:
  Color color_;
};

TEST_F(WidgetManagerTest, WhateverChangesTheFrameIsRight) {
  // The fixed seed gives the same numbers on every run. A remainder is used because the standard
  // distributions may differ between libraries.
  std::mt19937 random(7);
  const auto draw = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
  std::vector<std::shared_ptr<Widget>> panes;
  for (int step = 0; step < 600; ++step) {
    // New panes are just collected here. They reach the manager through case 5, or as a child in
    // case 4, so the other cases also meet panes without a parent.
    if (panes.size() < 12) {
      const Color color(draw(256), draw(256), draw(256), draw(2) ? 255 : 120);
      panes.push_back(std::make_shared<Pane>(color));
    }
    const auto& pane = panes[static_cast<std::size_t>(draw(static_cast<int>(panes.size())))];
    const auto& other = panes[static_cast<std::size_t>(draw(static_cast<int>(panes.size())))];
    switch (draw(7)) {
      case 0:
        pane->SetBounds({draw(400) - 50, draw(300) - 50, draw(200), draw(200)});
        break;
      case 1:
        pane->SetShown(!pane->IsShown());
        break;
      case 2:
        widgets_.MoveChildToFront(*pane);
        break;
      case 3:
        widgets_.PlaceChildBehind(*pane, *other);
        break;
      case 4:
        // As other has no children, it can't be an ancestor of pane, so no cycle can arise.
        if (pane != other && other->Children().empty() && pane->Children().empty()) pane->AddChild(other);
        break;
      case 5:
        widgets_.AddChild(pane);
        break;
      case 6:
        if (draw(3) == 0) widgets_.RemoveChild(*pane);
        break;
    }
    window_.Step();
    // The loop compares nothing itself; a failure recorded inside the calls above stops it here
    // and names the step.
    ASSERT_FALSE(HasFailure()) << "step " << step;
  }
}

}  // namespace
}  // namespace Plim
