/*
 * Draws the face of the current state from a set loaded out of the skin.
 */
#include "vantel/controls/image_push_button.h"

#include <utility>

namespace zarno::vantel {

ImagePushButton::ImagePushButton(Control& parent, const std::string& skin_path)
    : BasicButton(parent, skin_path), faces_(load_faces("")) {}

void ImagePushButton::set_face_image(ButtonFace face, std::shared_ptr<const Plim::Image> image) {
  auto& old = faces_[static_cast<std::size_t>(face)];
  // The same picture again costs no redraw. A new one leaves the button's size as it is.
  if (image == old) return;
  old = std::move(image);
  update_widget();
}

void ImagePushButton::draw(Plim::Graphics& graphics) {
  draw_face(graphics, faces_);
}

}  // namespace zarno::vantel
