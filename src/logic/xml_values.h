#pragma once

#include <string_view>

#include "lib/math/geometry.h"

namespace zarno::game::logic {

// The two numbers of a text like "100;20", as the game's XML files write points and sizes. Each is what its
// half begins with; 0 when that is no number. `Number` is int or float.
template <class Number>
math::Vector2<Number> pair_from_text(std::string_view text);

// A point whose file gives it in whole numbers.
math::Point2<float> point_from_text(std::string_view text);

}  // namespace zarno::game::logic
