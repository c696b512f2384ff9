/*
 * Drives one button with a simulated pointer and checks what its listener hears and which face is
 * drawn. Press, Move and Release of the window run an update and a frame as well, so the expected
 * held ticks and fade steps follow from the number of calls. Colours are read from a pixel inside
 * the button.
 */
#include "framework/widgets/button_widget.h"

#include <gmock/gmock.h>

#include "framework/widget_window.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;

struct Listener final : ButtonListener {
  // Button 7 pressed once is heard as 71, while a finished click is heard as plain 7.
  void OnButtonDown(int id, int clicks) override { heard.push_back(id * 10 + clicks); }
  void OnButtonClick(int id) override { heard.push_back(id); }
  void OnButtonHeldTick(int) override { ++held; }

  std::vector<int> heard;
  int held = 0;
};

std::shared_ptr<MemoryImage> Plain(const Color& color) {
  auto image = std::make_shared<MemoryImage>(20, 20);
  image->FillArea(image->Bounds(), color);
  return image;
}

class ButtonWidgetTest : public ::testing::Test {
 protected:
  ButtonWidgetTest() {
    button_->SetBounds({10, 10, 20, 20});
    window_.Widgets().AddChild(button_);
  }
  std::uint32_t Middle() const { return window_.Screen().PixelBits()[20 * 400 + 20] & 0xFFFFFF; }

  Listener listener_;
  WidgetWindow window_;
  std::shared_ptr<ButtonWidget> button_ = std::make_shared<ButtonWidget>(7, listener_);
};

TEST_F(ButtonWidgetTest, IsClickedWhenReleasedOverIt) {
  button_->SetLabel(u"Go");
  window_.Click(20, 20);
  EXPECT_THAT(listener_.heard, ElementsAre(71, 7));
  window_.Press();
  window_.Move(100, 100);
  window_.Release();
  EXPECT_THAT(listener_.heard, ElementsAre(71, 7, 71));
  window_.Move(20, 20);
  window_.Press();
  // Counting starts anew here. Away from the button nothing is added, the move back adds 1 and the
  // three steps add 3, which makes 4.
  listener_.held = 0;
  window_.Move(100, 100);
  window_.Move(20, 20);
  window_.Step(3);
  EXPECT_EQ(listener_.held, 4);
  // Leaving the application drops the press, so the release that follows is not a click.
  window_.Widgets().HandleAppDeactivated();
  window_.Widgets().HandleAppActivated();
  window_.Release();
  EXPECT_THAT(listener_.heard, ElementsAre(71, 7, 71, 71)) << "the player went elsewhere";
}

TEST_F(ButtonWidgetTest, ShowsTheFaceOfItsState) {
  button_->SetFaces({{Plain({100, 0, 0})}, {Plain({0, 200, 0})}, {Plain({0, 0, 100})}, {Plain({9, 9, 9})}});
  window_.Step();
  EXPECT_EQ(Middle(), 0x640000u);
  window_.Move(20, 20);
  EXPECT_EQ(Middle(), 0x00C800u);
  window_.Press();
  EXPECT_EQ(Middle(), 0x000064u);
  window_.Release();
  // The old face loses a quarter with each update: its green of 200 is at 150 after the first and
  // gone after the fourth.
  button_->SetFade(0, 0.25);
  window_.Move(100, 100);  // one update fades a quarter
  EXPECT_NEAR(Middle() >> 8 & 255, 150, 2);
  window_.Step(3);
  EXPECT_EQ(Middle(), 0x640000u);
  button_->SetDisabledState(true);
  window_.Step();
  EXPECT_EQ(Middle(), 0x090909u);
}

}  // namespace
}  // namespace Plim
