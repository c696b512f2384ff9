#pragma once

#include <map>
#include <memory>

#include "framework/widgets/dialog.h"
#include "framework/widgets/widget_manager.h"

namespace Plim {

// Makes the dialogs of a program and hears what is done with them.
class DialogMaker : public DialogListener {
 public:
  virtual std::shared_ptr<Dialog> MakeDialog(int id, bool modal, DialogTexts texts, DialogButtons buttons);
  virtual void OnModalDialogOpened() {}
  virtual void OnModalDialogClosed() {}
};

// The open dialogs, known by their ids.
class DialogList {
 public:
  DialogList(WidgetManager& widgets, DialogMaker& maker) : widgets_(widgets), maker_(maker) {}

  // In place of the one that is open under the id.
  std::shared_ptr<Dialog> OpenDialog(int id, bool modal, DialogTexts texts, DialogButtons buttons);
  // A dialog without a size gets one that fits its words, and a place in the upper middle of the window.
  void AddDialog(std::shared_ptr<Dialog> dialog);
  std::shared_ptr<Dialog> FindDialog(int id) const;
  // False when none is open under the id.
  bool CloseDialog(int id);
  int CountDialogs() const { return static_cast<int>(dialogs_.size()); }

 private:
  WidgetManager& widgets_;
  DialogMaker& maker_;
  std::map<int, std::shared_ptr<Dialog>> dialogs_;
};

}  // namespace Plim
