#pragma once

#include <memory>
#include <string>

#include "framework/graphics.h"
#include "framework/memory_image.h"
#include "lib/math/geometry.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {

// A scene that fills the screen, or is glued into the album, or is on its way between the two.
class AlbumPicture {
 public:
  // The node of the common skin is its place in the album.
  AlbumPicture(const std::shared_ptr<const Plim::MemoryImage>& scene, const std::string& box_node);

  const math::Rect2<int>& box() const { return box_; }

  // 0: on the whole screen; 1: in the album.
  void place(float way);
  void draw(const Plim::Graphics& graphics) const;

 private:
  math::Rect2<int> box_;
  float way_ = 1;
  vantel::AnimationSpot scene_;
  Plim::MemoryImage small_;  // the same as large as the box
};

}  // namespace zarno::game::gui
