#pragma once

#include <cmath>
#include <cstdint>

#include "lib/io/istream.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {

inline void refuse(io::IStream& in, const char* error) {
  in.set_state(io::Stream::bad | io::Stream::fail, error);
}

// The version that a record begins with. Fails when the record is newer than the program.
inline int read_version(io::IStream& in, int newest) {
  const int version = in.read_u8();
  if (version > newest) refuse(in, "The level is damaged, or newer than the program.");
  return version;
}

// A number that belongs into a scene: the code that works with it needn't expect an infinite one.
inline void read_number(io::IStream& in, float& value) {
  in >> value;
  if (!(std::abs(value) < 1e6f)) {
    value = 0;
    refuse(in, "A number of the level is damaged.");
  }
}
inline void read_number(io::IStream& in, math::Point2<float>& point) {
  read_number(in, point.x);
  read_number(in, point.y);
}
inline void read_number(io::IStream& in, math::Vector2<float>& vector) {
  read_number(in, vector.x);
  read_number(in, vector.y);
}

template <class... Numbers>
void read_numbers(io::IStream& in, Numbers&... numbers) {
  (read_number(in, numbers), ...);
}

}  // namespace zarno::game::logic
