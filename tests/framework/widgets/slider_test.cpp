/*
 * Drags a Slider with a simulated mouse, first horizontally and then vertically, and checks which
 * positions reach the listener. A drag reports as the position changes, and the release reports it
 * once more.
 */
#include "framework/widgets/slider.h"

#include <gmock/gmock.h>

#include "framework/widget_window.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;

struct Listener final : SliderListener {
  void OnSliderMoved(int, double position) override { heard.push_back(position); }
  std::vector<double> Heard() { return std::exchange(heard, {}); }

  std::vector<double> heard;
};

TEST(SliderTest, IsMovedByThumbAndTrack) {
  const auto track = std::make_shared<MemoryImage>(30, 12);
  track->FillArea(track->Bounds(), {90, 90, 90});
  const auto thumb = std::make_shared<MemoryImage>(20, 20);
  thumb->FillArea(thumb->Bounds(), {200, 0, 0});
  Listener listener;
  WidgetWindow window;
  const auto slider = std::make_shared<Slider>(track, thumb, 5, listener);
  slider->SetBounds({50, 10, 120, 24});
  window.Widgets().AddChild(slider);

  // The thumb is 20 wide, which leaves 100 of the 120 pixels to travel. It is gripped 10 pixels
  // from its edge, so x = 85 gives (85 - 50 - 10) / 100 = 0.25. The move to 1001 changes nothing
  // and isn't reported; the last 1 is from the release.
  window.Move(60, 20);
  EXPECT_EQ(window.GetCursor().GetCursorNumber(), CursorNumber::dragging);
  window.Press();
  EXPECT_TRUE(slider->IsDragging());
  window.Move(85, 200);
  window.Move(1000, 20);
  window.Move(1001, 20);
  window.Release();
  EXPECT_FALSE(slider->IsDragging());
  EXPECT_THAT(listener.Heard(), ElementsAre(0.25, 1, 1));

  // Off the thumb, the press sets the position from the whole length, (80 - 50) / 120 = 0.25, but
  // the listener hears of it at the release.
  window.Move(80, 20);
  window.Press();
  EXPECT_EQ(slider->SliderPosition(), 0.25);
  EXPECT_THAT(listener.Heard(), ElementsAre());
  window.Release();
  EXPECT_THAT(listener.Heard(), ElementsAre(0.25));

  slider->SetHorizontal(false);
  slider->SetBounds({50, 10, 24, 120});
  window.Move(60, 40);
  window.Press();
  window.Move(60, 65);
  EXPECT_THAT(listener.Heard(), ElementsAre(0.5));
  slider->SetBounds({50, 10, 24, 20});  // no room to move
  window.Move(60, 66);
  window.Release();
  EXPECT_THAT(listener.Heard(), ElementsAre(0, 0));
}

}  // namespace
}  // namespace Plim
