#pragma once

#include <optional>

#include "framework/graphics.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

class GameDesktop;

// Where differences are to be found, the pointer is seen in the other picture, too, at the same place.
class DifferencesCursor {
 public:
  explicit DifferencesCursor(GameDesktop& desktop) : desktop_(desktop) {}

  // Where it is in the other picture; none beside the pictures, and in every other way to play.
  std::optional<math::Point2<float>> mirrored() const;
  void draw(const Plim::Graphics& graphics) const;

 private:
  GameDesktop& desktop_;
};

}  // namespace zarno::game::gui
