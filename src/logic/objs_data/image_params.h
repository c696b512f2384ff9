#pragma once

#include "lib/math/geometry.h"

namespace zarno::game::logic {

// How a picture is laid onto the point where its object stands.
struct ImageParams {
  math::Dimensions2<float> size{128, 128};
  math::Point2<float> pivot{0.5f, 0.5f};  // what of it lies on that point, in parts of the size
};

}  // namespace zarno::game::logic
