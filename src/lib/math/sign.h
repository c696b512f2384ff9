#pragma once

namespace zarno::math {

// -1, 0 or 1.
template <class T>
constexpr int sign(T value) {
  return (value > 0) - (value < 0);
}

}  // namespace zarno::math
