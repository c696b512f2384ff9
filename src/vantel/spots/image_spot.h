#pragma once

#include <memory>

#include "framework/image.h"
#include "vantel/spots/basic_spot.h"

namespace zarno::vantel {

// A picture, as large as it is.
class ImageSpot : public BasicSpot {
 public:
  void set_image(std::shared_ptr<const Plim::Image> image);
  // (0, 0) without a picture.
  Dimensions2<int> image_size() const;
  // About its middle; the position stays that of its natural size.
  void set_scale(float scale) { scale_ = scale; }
  // How it is laid over what is there.
  void set_flags(Plim::DrawMode flags) { flags_ = flags; }

 protected:
  void paint(const Plim::Graphics& graphics) const override;

 private:
  std::shared_ptr<const Plim::Image> image_;
  float scale_ = 1;
  Plim::DrawMode flags_ = Plim::DrawMode::normal;
};

}  // namespace zarno::vantel
