#pragma once

namespace Plim {

// Hears the buttons of dialogs: Dialog::yes_button and Dialog::no_button.
class DialogListener {
 public:
  virtual ~DialogListener() = default;

  virtual void OnDialogButtonDown([[maybe_unused]] int dialog_id, [[maybe_unused]] int button_id) {}
  virtual void OnDialogButtonClick([[maybe_unused]] int dialog_id, [[maybe_unused]] int button_id) {}
};

}  // namespace Plim
