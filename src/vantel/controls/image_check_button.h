#pragma once

#include "vantel/controls/basic_button.h"

namespace zarno::vantel {

// A box to tick. It has the pictures of a push button, and the same again for when it is checked:
// "/checked-normal" and so on.
class ImageCheckButton : public BasicButton {
 public:
  ImageCheckButton(Control& parent, const std::string& skin_path);

  bool checked() const { return checked_; }
  // Tells of it like a click of the player's.
  void set_checked(bool checked);
  void set_on_change(std::function<void()> callback) { on_change_ = std::move(callback); }

 protected:
  void draw(Plim::Graphics& graphics) override;

 private:
  Faces faces_;
  Faces checked_faces_;
  std::function<void()> on_change_;
  bool checked_ = false;
};

}  // namespace zarno::vantel
