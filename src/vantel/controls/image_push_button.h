#pragma once

#include <array>

#include "vantel/controls/basic_button.h"

namespace zarno::vantel {

// A button that shows a picture for each of its states: "/normal", "/active", "/selected" and "/disabled". It
// is as large as the normal one unless the skin says otherwise.
class ImagePushButton : public BasicButton {
 public:
  ImagePushButton(Control& parent, const std::string& skin_path);

  // One that is missing is shown as the normal one.
  const std::shared_ptr<const Plim::Image>& face_image(ButtonFace face) const;
  void set_face_image(ButtonFace face, std::shared_ptr<const Plim::Image> image);

 protected:
  void draw(Plim::Graphics& graphics) override;

 private:
  std::array<std::shared_ptr<const Plim::Image>, 4> faces_;
};

}  // namespace zarno::vantel
