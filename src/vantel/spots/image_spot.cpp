/*
 * Shows a shared picture and gives the spot its natural size; without a picture that size is empty
 * and nothing is drawn.
 */
#include "vantel/spots/image_spot.h"

#include <utility>

#include "vantel/spots/paste_about_middle.h"

namespace zarno::vantel {

void ImageSpot::set_image(std::shared_ptr<const Plim::Image> image) {
  image_ = std::move(image);
  set_dimensions(image_size());
}

Dimensions2<int> ImageSpot::image_size() const {
  if (!image_) return {};
  return {image_->PixelWidth(), image_->PixelHeight()};
}

void ImageSpot::paint(const Plim::Graphics& graphics) const {
  if (!image_) return;
  // `graphics` is const, so the draw mode is set on a copy.
  Plim::Graphics pen = graphics;
  pen.UseDrawMode(flags_);
  paste_about_middle(pen, *image_, image_->Bounds(), position_, {.scale = scale_});
}

}  // namespace zarno::vantel
