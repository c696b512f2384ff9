/*
 * Opens and closes dialogs so that the map of ids, the widgets and the modal layers agree.
 * OpenDialog has the maker build a dialog and passes it to AddDialog, which first closes another
 * one with the same id. The maker hears when a blocking dialog comes or goes; in a replacement the
 * closing comes first.
 */
#include "framework/app/dialog_list.h"

#include <utility>

namespace Plim {

std::shared_ptr<Dialog> DialogMaker::MakeDialog(int id, bool modal, DialogTexts texts,
                                                DialogButtons buttons) {
  return std::make_shared<Dialog>(id, modal, std::move(texts), buttons, *this);
}

std::shared_ptr<Dialog> DialogList::OpenDialog(int id, bool modal, DialogTexts texts, DialogButtons buttons) {
  auto dialog = maker_.MakeDialog(id, modal, std::move(texts), buttons);
  AddDialog(dialog);
  return dialog;
}

void DialogList::AddDialog(std::shared_ptr<Dialog> dialog) {
  // Without this test, adding an open dialog again would close it first.
  if (FindDialog(dialog->Id()) == dialog) return;
  CloseDialog(dialog->Id());
  dialogs_[dialog->Id()] = dialog;
  if (dialog->Width() == 0) {
    const int width = widgets_.Width() / 2;
    // In a window of 800 by 600 the dialog is 400 wide, with its corner at 200, 120.
    dialog->SetBounds(
        {(widgets_.Width() - width) / 2, widgets_.Height() / 5, width, dialog->MeasureHeightFor(width)});
  }
  widgets_.AddChild(dialog);
  if (!dialog->BlocksOthers()) return;
  widgets_.PushModalLayer(*dialog);
  maker_.OnModalDialogOpened();
}

std::shared_ptr<Dialog> DialogList::FindDialog(int id) const {
  const auto found = dialogs_.find(id);
  return found == dialogs_.end() ? nullptr : found->second;
}

bool DialogList::CloseDialog(int id) {
  // Out of the map first, while the extracted node keeps the dialog alive until the maker has been
  // told.
  const auto closed = dialogs_.extract(id);
  if (closed.empty()) return false;
  widgets_.RemoveChild(*closed.mapped());
  if (closed.mapped()->BlocksOthers()) maker_.OnModalDialogClosed();
  return true;
}

}  // namespace Plim
