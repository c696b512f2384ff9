/*
 * A small program on a given WidgetManager that brings lists, fields, buttons, a slider and
 * dialogs together. The constructor places the widgets and registers the object as their listener,
 * and from then on everything happens in the callbacks. A click on a name copies it to the field,
 * the buttons change the list, and the slider changes its height. The manager is held by reference
 * and has to outlive the object.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "framework/widgets/button_widget.h"
#include "framework/widgets/dialog.h"
#include "framework/widgets/edit_widget.h"
#include "framework/widgets/list_widget.h"
#include "framework/widgets/slider.h"
#include "framework/widgets/widget_manager.h"
#include "platform/text.h"

namespace Plim {
inline std::shared_ptr<MemoryImage> Plain(int width, int height, const Color& color) {
  auto image = std::make_shared<MemoryImage>(width, height);
  image->FillArea(image->Bounds(), color);
  return image;
}

// A list of names, to which the player adds what is written in a field. "Clear" asks twice: the second
// question opens while the first one's button is handled, and closes the first.
class NamesProgram final : public ButtonListener,
                           public EditListener,
                           public ListListener,
                           public SliderListener,
                           public DialogListener {
 public:
  // The values serve as button ids, as indices into the labels and as rows on the screen, so they
  // must start at 0 and have no gaps.
  enum Button { add, remove, clear };

  explicit NamesProgram(WidgetManager& widgets) : widgets_(widgets) {
    Place(list, {20, 20, 160, 120});
    Place(bar, {180, 20, 16, 120});
    list->SetScrollbar(bar);
    list->SetColorAt(ListWidget::outline, {});
    Place(edit, {20, 150, 176, 22});
    Place(slider, {220, 20, 160, 20});
    const char16_t* const labels[] = {u"Add", u"Remove", u"Clear"};
    for (const int id : {add, remove, clear}) {
      const auto button = std::make_shared<ButtonWidget>(id, static_cast<ButtonListener&>(*this));
      button->SetLabel(labels[id]);
      Place(button, {220, 60 + 30 * id, 90, 24});
    }
    for (int i = 1; i <= 12; ++i) list->AddLine(u"Player " + platform::to_wide(std::to_string(i)));
    widgets.SetFocusWidget(edit.get());
  }

  // The members are built in this order, and the bar needs the list as its listener.
  std::shared_ptr<ListWidget> list = std::make_shared<ListWidget>(1, nullptr, this);
  std::shared_ptr<ScrollbarWidget> bar = std::make_shared<ScrollbarWidget>(2, *list);
  std::shared_ptr<EditWidget> edit = std::make_shared<EditWidget>(3, *this);
  std::shared_ptr<Slider> slider =
      std::make_shared<Slider>(Plain(30, 6, {130, 130, 130}), Plain(10, 20, {212, 212, 212}), 4, *this);
  std::shared_ptr<Dialog> dialog;

 private:
  void Place(const std::shared_ptr<Widget>& widget, const Rect& bounds) {
    widget->SetBounds(bounds);
    widgets_.AddChild(widget);
  }

  // Overwrites dialog, so an earlier one must have been taken out before. The id also shifts the
  // place: the first question is at x = 90 and the second at 130, so they don't cover each other
  // fully.
  void Ask(int id, std::u16string question) {
    dialog = std::make_shared<Dialog>(id, true, DialogTexts{std::move(question), u"", u""},
                                      DialogButtons::yes_no, *this);
    Place(dialog, {50 + 40 * id, 50, 240, dialog->MeasureHeightFor(240)});
    // Comes after Place, so the dialog already belongs to the manager when it starts to hold back
    // the other widgets.
    widgets_.PushModalLayer(*dialog);
  }

  void OnButtonClick(int id) override {
    // An empty field adds nothing. The new name is sorted in, and the index that AddLine returns
    // selects it wherever it landed.
    if (id == add && !edit->GetEditText().empty()) list->SelectLine(list->AddLine(edit->GetEditText(), true));
    if (id == remove) list->RemoveLine(list->SelectedLine());
    if (id == clear) Ask(1, u"Remove all?");
  }
  void OnListClicked(int, int line, int) override {
    list->SelectLine(line);
    edit->SetEditText(list->GetLineText(line));
  }
  void OnSliderMoved(int, double position) override {
    // At a position of 0.5 the height is 120 - 30 = 90. The bar gets the same height, so it stays
    // level with the list.
    const int height = 120 - static_cast<int>(60 * position);
    list->SetBounds({20, 20, 160, height});
    bar->SetBounds({180, 20, 16, height});
  }
  void OnDialogButtonClick(int id, int button) override {
    // Emptying the member first makes room for the dialog that Ask stores there. The local pointer
    // keeps the answered one alive until the end of this call, although it is being removed while
    // its own button is handled.
    const std::shared_ptr<Dialog> answered = std::exchange(dialog, nullptr);
    if (button == Dialog::yes_button && id == 1) Ask(2, u"Really?");
    if (button == Dialog::yes_button && id == 2) list->RemoveAllLines();
    // Names the answered dialog and not the member, which may hold the second question by now. Any
    // other answer than yes leads straight here and leaves the list as it is.
    widgets_.RemoveChild(*answered);
  }

  WidgetManager& widgets_;
};

}  // namespace Plim
