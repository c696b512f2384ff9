/*
 * Shows a scene anywhere between the whole screen and its box in the album. place() sets the scale
 * and position that draw() uses; at rest in the box, draw() pastes a copy shrunk once by the
 * constructor.
 */
#include "gui/gallery/album_picture.h"

#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

math::Rect2<int> read_box(const std::string& node) {
  const auto [left, top] = vantel::common_skin().position(node);
  const auto [width, height] = vantel::common_skin().dimensions(node);
  return {left, top, left + width, top + height};
}

}  // namespace

// small_ takes its size from box_, which therefore has to stay declared before it.
AlbumPicture::AlbumPicture(const std::shared_ptr<const Plim::MemoryImage>& scene, const std::string& box_node)
    : box_(read_box(box_node)), small_(box_.dimensions().width, box_.dimensions().height) {
  scene_.set_animation(scene);
  Plim::Graphics(small_).PasteImageStretched(*scene, small_.Bounds());
}

// The spot scales the picture about its middle; its corner moves to that of the box.
void AlbumPicture::place(float way) {
  way_ = way;
  const auto width = static_cast<float>(scene_.dimensions().width),
             height = static_cast<float>(scene_.dimensions().height);
  const auto [box_width, box_height] = box_.dimensions();
  // For a scene of 1024x768 and a box of 256x192, shrinks is 4; way 0.5 gives scale 0.4 and moved
  // 0.8, way 1 gives 0.25 and 1.
  const float shrinks = (width / static_cast<float>(box_width) + height / static_cast<float>(box_height)) / 2;
  const float scale = 1 / ((shrinks - 1) * way + 1);
  const float moved = shrinks * way * scale;
  scene_.set_scale(scale);
  scene_.set_position_f({(scale - 1) / 2 * width + moved * static_cast<float>(box_.left),
                         (scale - 1) / 2 * height + moved * static_cast<float>(box_.top)});
}

void AlbumPicture::draw(const Plim::Graphics& graphics) const {
  // way_ starts at 1, so the small copy is what is drawn until place() is called.
  if (way_ == 1) return graphics.PasteImage(small_, box_.left, box_.top);
  scene_.draw(graphics);
}

}  // namespace zarno::game::gui
