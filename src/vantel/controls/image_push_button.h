#pragma once

#include "vantel/controls/basic_button.h"

namespace zarno::vantel {

// A button that shows a picture for each of its states: "/normal", "/active", "/selected" and "/disabled". It
// is as large as the normal one unless the skin says otherwise.
class ImagePushButton : public BasicButton {
 public:
  ImagePushButton(Control& parent, const std::string& skin_path);

  // None when it is missing; the normal one is shown then.
  const std::shared_ptr<const Plim::Image>& face_image(ButtonFace face) const {
    return faces_[static_cast<std::size_t>(face)];
  }
  void set_face_image(ButtonFace face, std::shared_ptr<const Plim::Image> image);

 protected:
  void draw(Plim::Graphics& graphics) override;

 private:
  Faces faces_;
};

}  // namespace zarno::vantel
