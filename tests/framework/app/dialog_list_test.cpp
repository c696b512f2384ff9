/*
 * Plays a user's mouse against a DialogList in a 640 by 480 window and checks placing, answers,
 * replacement, dragging and measuring. Clicks enter through the WidgetWindow, reach the buttons
 * and come back to the Listener as numbers. The steps build on each other: the drag starts from
 * where the second dialog opened.
 */
#include "framework/app/dialog_list.h"

#include <gmock/gmock.h>

#include "framework/widget_window.h"

namespace Plim {
namespace {

using ::testing::ElementsAre;

// A click is kept as dialog * 10000 + button, so 31001 is button 1001 of dialog 3. `modal` is the
// balance of openings and closings.
struct Listener final : DialogMaker {
  void OnDialogButtonClick(int dialog, int button) override { clicked.push_back(dialog * 10000 + button); }
  void OnModalDialogOpened() override { ++modal; }
  void OnModalDialogClosed() override { --modal; }
  int modal = 0;
  std::vector<int> clicked;
};

platform::Point Middle(const Widget& widget) {
  const Rect bounds = widget.GetScreenBounds();
  return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
}

TEST(DialogList, DialogsAreAnsweredReplacedAndDragged) {
  Listener listener;
  WidgetWindow window(640, 480);
  DialogList dialogs(window.Widgets(), listener);
  const auto first =
      dialogs.OpenDialog(3, true, {u"Leave?", u"The lantern still burns.", u""}, DialogButtons::yes_no);
  EXPECT_EQ(first->GetBounds().x, 160);
  EXPECT_EQ(first->GetBounds().y, 96);
  EXPECT_EQ(first->Width(), 320);
  window.Step();
  EXPECT_EQ(first->Result(), Dialog::unanswered);
  EXPECT_EQ(listener.modal, 1);

  const platform::Point no = Middle(*first->Children()[1]);
  window.Click(no.x, no.y);
  EXPECT_EQ(first->Result(), Dialog::no_button);
  EXPECT_THAT(listener.clicked, ElementsAre(31001));

  dialogs.AddDialog(first);  // is open already
  EXPECT_NE(first->Manager(), nullptr);
  const auto second = dialogs.OpenDialog(3, false, {u"", u"", u"Fine"}, DialogButtons::footer);
  EXPECT_EQ(first->Manager(), nullptr);
  EXPECT_EQ(dialogs.CountDialogs(), 1);
  EXPECT_EQ(listener.modal, 0);

  window.Move(170, 106);
  window.Press();
  // The pointer goes 144 down, which takes the top from 96 to 240. To the left the dialog would
  // reach -510, but no more than 8 pixels may leave the window.
  window.Move(-500, 250);
  EXPECT_EQ(second->GetBounds().x, -8);
  EXPECT_EQ(second->GetBounds().y, 240);
  window.Move(900, 900);
  EXPECT_EQ(second->GetBounds().x + second->Width(), 648);
  EXPECT_EQ(second->GetBounds().y + second->Height(), 488);
  window.Move(639, 479);
  window.Move(629, 469);
  EXPECT_EQ(second->GetBounds().x + second->Width(), 638) << "it follows at once when the pointer turns back";
  window.Release();

  const int height = second->MeasureHeightFor(320);
  second->SetLook({.frame = {10, 0, 0, 5}, .content = {20, 4, 30, 6}});
  // Frame and content margins add up: 0 + 4 above and 5 + 6 below make 15, in place of the former
  // 48. On the left 10 + 20 give the button's x.
  EXPECT_EQ(second->MeasureHeightFor(320), height - 48 + 15);
  const Rect button = second->Button(Dialog::yes_button)->GetBounds();
  EXPECT_EQ(button.x, 30);
  EXPECT_EQ(button.width, 320 - 60);
  EXPECT_EQ(button.y + button.height, second->Height() - 11);

  EXPECT_TRUE(dialogs.CloseDialog(3));
  EXPECT_FALSE(dialogs.CloseDialog(3));
  window.Step();
}

}  // namespace
}  // namespace Plim
