/*
 * Holds two sets of faces and draws the one that matches its tick.
 */
#include "vantel/controls/image_check_button.h"

namespace zarno::vantel {

ImageCheckButton::ImageCheckButton(Control& parent, const std::string& skin_path)
    : BasicButton(parent, skin_path), faces_(load_faces("")), checked_faces_(load_faces("checked-")) {
  // This takes up the click callback: setting another one stops the ticking.
  set_callback([this] { set_checked(!checked_); });
}

void ImageCheckButton::set_checked(bool checked) {
  checked_ = checked;
  update_widget();
  // Called after the change, and also when the value was the same.
  if (const auto callback = on_change_) callback();
}

void ImageCheckButton::draw(Plim::Graphics& graphics) {
  draw_face(graphics, checked_ ? checked_faces_ : faces_);
}

}  // namespace zarno::vantel
