#pragma once

#include "lib/math/geometry.h"
#include "lib/math/pair_text.h"

namespace zarno::game::logic {

// A point whose file gives it in whole numbers.
inline math::Point2<float> point_from_text(std::string_view text) {
  const auto [x, y] = pair_from_text<math::Point2<int>>(text);
  return {static_cast<float>(x), static_cast<float>(y)};
}

}  // namespace zarno::game::logic
