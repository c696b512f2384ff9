#pragma once

#include "framework/font.h"
#include "vantel/controls/image_push_button.h"

namespace zarno::vantel {

// A button with pictures and a caption in its middle. The caption is the skin's text for the button, or else
// for its type. "/font" is the font of every state, "/normal/font" and its like that of one.
class ImageTextPushButton : public ImagePushButton {
 public:
  ImageTextPushButton(Control& parent, const std::string& skin_path);

  void set_caption(std::u16string caption);

 protected:
  void draw(Plim::Graphics& graphics) override;

 private:
  struct Lettering {
    Plim::FontPtr font;
    Plim::Color color;
  };

  std::u16string caption_;
  std::array<Lettering, 4> letterings_;
};

}  // namespace zarno::vantel
