/*
 * Shows the first cell of a skin picture without scaling it. When the skin gives no size the
 * control takes the cell's, and a missing picture is logged once and then draws nothing.
 */
#include "vantel/controls/static_image.h"

#include "lib/log.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {

StaticImage::StaticImage(Control& parent, const std::string& skin_path)
    : Control(parent, skin_path), image_(skin().node_image(skin_path)) {
  if (!image_) log_error("No picture for " + skin_path);
  if (dimensions() == Dimensions2<int>{}) set_dimensions(image_size());
}

Dimensions2<int> StaticImage::image_size() const {
  if (!image_) return {};
  return {image_->CellWidth(), image_->CellHeight()};
}

void StaticImage::draw(Plim::Graphics& graphics) {
  if (image_) graphics.PasteImagePart(*image_, 0, 0, image_->CellRect(0));
}

}  // namespace zarno::vantel
