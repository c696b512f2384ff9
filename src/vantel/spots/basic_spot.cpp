/*
 * Stores a changed size first, so that on_resized() already sees it.
 */
#include "vantel/spots/basic_spot.h"

namespace zarno::vantel {

void BasicSpot::set_dimensions(Dimensions2<int> dimensions) {
  if (dimensions == dimensions_) return;
  dimensions_ = dimensions;
  on_resized();
}

}  // namespace zarno::vantel
