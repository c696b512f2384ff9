/*
 * Tests a scroll bar by setting its range and by using its arrows, track and thumb with the mouse.
 * The value runs from 0 to the range less the visible span, here 50 - 10 = 40, and the listener
 * records the values reported. Since Press already includes one update, the delays before a repeat
 * are counted from there.
 */
#include "framework/widgets/scrollbar_widget.h"

#include <gmock/gmock.h>

#include "framework/widget_window.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Listener final : ScrollListener {
  void OnScrolled(int, double value) override { heard.push_back(value); }
  std::vector<double> Heard() { return std::exchange(heard, {}); }

  std::vector<double> heard;
};

// 16 pixels wide and 200 long, with a track of 168 from 16 on.
class ScrollbarWidgetTest : public ::testing::Test {
 protected:
  ScrollbarWidgetTest() {
    bar_->SetBounds({0, 0, 16, 200});
    window_.Widgets().AddChild(bar_);
    bar_->SetVisibleSpan(10);
    bar_->SetRangeMax(50);
  }

  Listener listener_;
  WidgetWindow window_;
  std::shared_ptr<ScrollbarWidget> bar_ = std::make_shared<ScrollbarWidget>(3, listener_);
};

TEST_F(ScrollbarWidgetTest, StaysWithinItsRange) {
  bar_->SetScrollValue(45);
  EXPECT_EQ(bar_->ScrollValue(), 40);
  EXPECT_TRUE(bar_->IsAtEnd());
  // The value has to fall to 30 - 10 = 20 and this is reported. Widening the range again leaves it
  // alone, so nothing is heard.
  bar_->SetRangeMax(30);
  EXPECT_THAT(listener_.Heard(), ElementsAre(40, 20));
  bar_->SetRangeMax(40);
  EXPECT_THAT(listener_.Heard(), IsEmpty());
  bar_->GoToEnd();
  EXPECT_THAT(listener_.Heard(), ElementsAre(30));

  // Everything fits when the range equals the span. The bar is then disabled and lets the pointer
  // through, but stays visible until it is told to hide.
  bar_->SetRangeMax(10);
  EXPECT_TRUE(bar_->IsDisabled());
  EXPECT_EQ(window_.Widgets().WidgetUnderPoint(8, 8), nullptr);
  EXPECT_TRUE(bar_->IsShown());
  bar_->SetInvisibleWhenUnneeded(true);
  EXPECT_FALSE(bar_->IsShown());
  bar_->SetRangeMax(11);
  EXPECT_TRUE(bar_->IsShown());
  EXPECT_FALSE(bar_->IsDisabled());
}

TEST_F(ScrollbarWidgetTest, StepsWhileAnArrowIsHeld) {
  window_.Move(8, 190);
  window_.Press();
  EXPECT_THAT(listener_.Heard(), ElementsAre(1));
  // With the update in Press this makes 24 without a repeat; from the 25th on there is one step
  // per update.
  window_.Step(23);
  EXPECT_THAT(listener_.Heard(), IsEmpty());
  window_.Step(3);
  EXPECT_THAT(listener_.Heard(), ElementsAre(2, 3, 4));
  window_.Release();
  window_.Click(8, 8);
  EXPECT_EQ(bar_->ScrollValue(), 3);
}

TEST_F(ScrollbarWidgetTest, PagesUntilTheThumbHasArrived) {
  window_.Move(8, 120);
  window_.Press();
  EXPECT_THAT(listener_.Heard(), ElementsAre(10));
  window_.Step(23);
  EXPECT_THAT(listener_.Heard(), IsEmpty());
  window_.Step(1);
  EXPECT_THAT(listener_.Heard(), ElementsAre(20));
  window_.Step(4);
  EXPECT_THAT(listener_.Heard(), IsEmpty());
  // At 20 the thumb ends near row 117, still above the pointer at 120. At 30 it reaches from about
  // 116 to 150 and covers the pointer, so paging stops before 40.
  window_.Step(50);
  EXPECT_THAT(listener_.Heard(), ElementsAre(30));
}

TEST_F(ScrollbarWidgetTest, IsDragged) {
  window_.Move(8, 20);
  window_.Press();
  // The thumb takes a fifth of the track, 34 of 168. The pointer may leave the bar sideways
  // without ending the drag.
  window_.Move(100, 20 + 67);  // half of the free 134 pixels
  EXPECT_NEAR(bar_->ScrollValue(), 20, 0.2);
  window_.Move(8, 1000);
  EXPECT_EQ(bar_->ScrollValue(), 40);
  window_.Move(8, -1000);
  EXPECT_EQ(bar_->ScrollValue(), 0);
  // The drag is still going on while the bar shrinks, and the value must stay at 0.
  bar_->SetBounds({0, 0, 16, 40});  // no room for the thumb
  window_.Move(8, 30);
  EXPECT_EQ(bar_->ScrollValue(), 0);
  window_.Release();

  // The same drag along the other axis, where the first 16 pixels are the left arrow.
  bar_->SetOrientationHorizontal(true);
  bar_->SetBounds({0, 0, 200, 16});
  window_.Move(20, 8);
  window_.Press();
  window_.Move(2000, 8);
  window_.Release();
  EXPECT_EQ(bar_->ScrollValue(), 40);
  window_.Click(8, 8);
  EXPECT_EQ(bar_->ScrollValue(), 39);
}

}  // namespace
}  // namespace Plim
