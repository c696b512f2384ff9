#pragma once

#include <string>

#include "lib/math/geometry.h"

namespace zarno::game::core {

// A value of the common skin that is two numbers, such as "10;20". What isn't there is 0.
math::Vector2<int> read_skin_vector2i(const std::string& path, const std::string& attribute);
math::Vector2<float> read_skin_vector2f(const std::string& path, const std::string& attribute);

}  // namespace zarno::game::core
