#pragma once

#include <memory>

#include "vantel/controls/control.h"

namespace zarno::vantel {

// A picture. Made smaller it shows the upper left part of it, as a progress bar does.
class StaticImage : public Control {
 public:
  StaticImage(Control& parent, const std::string& skin_path);

  // Of one cell; (0, 0) without a picture.
  Dimensions2<int> image_size() const;

 protected:
  void draw(Plim::Graphics& graphics) override;

 private:
  std::shared_ptr<const Plim::Image> image_;
};

}  // namespace zarno::vantel
