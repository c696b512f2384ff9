#pragma once

#include "lib/math/geometry.h"

namespace zarno::game::logic {

// What a visible object looks like on the screen, as far as clicks are concerned. The play field makes one
// for each object from the picture it draws; a test can do with rectangles. All points are those of the
// mouse.
class Shape {
 public:
  virtual ~Shape() = default;

  // False until the object was drawn.
  virtual bool ready() const = 0;
  virtual math::Rect2<float> bounding_rect() const = 0;
  // Without the transparent margins.
  virtual math::Rect2<float> visible_rect() const = 0;
  // Whether something visible is there.
  virtual bool contains(math::Point2<float> point) const = 0;
  // From a pixel of the object's picture to the screen.
  virtual math::Point2<float> image_point_to_desktop(math::Point2<float> point) const = 0;
  // The object looks different from now on.
  virtual void reset() = 0;
};

}  // namespace zarno::game::logic
