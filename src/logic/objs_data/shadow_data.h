#pragma once

#include <string>

#include "lib/math/geometry.h"

namespace zarno::game::logic {

// A shadow picture that places can lay under their objects.
struct ShadowData {
  std::string file_name;  // also its name in the catalogue
  math::Point2<float> junction_point;
  unsigned num_rows = 1;
};

}  // namespace zarno::game::logic
