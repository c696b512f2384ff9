/*
 * Stores single positions, finds the one that belongs to a state, and fits the pictures of a whole
 * list.
 */
#include "logic/places/place_position.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

void PlacePosition::save(io::OStream& out) const {
  out.write_u8(1) << window_index << plane_index << position << level << visible << image << shadow << name;
}

void PlacePosition::load(io::IStream& in) {
  const int version = read_version(in, 1);
  in >> window_index >> plane_index;
  read_number(in, position);
  in >> level >> visible >> image >> shadow;
  // Nothing resets the object before loading, so version 0 would otherwise keep the name it had.
  name.clear();
  if (version >= 1) in >> name;
}

const PlacePosition& position_in_state(const std::vector<PlacePosition>& positions, int state) {
  // With 3 positions, state 5 gives index 2 and state -1 gives index 0.
  const int last = static_cast<int>(positions.size()) - 1;
  return positions[static_cast<std::size_t>(std::clamp(state, 0, last))];
}

void fit_picture(std::vector<PlacePosition>& positions, const ImageParams& image) {
  for (PlacePosition& position : positions) position.image.set_dimensions(image.size, image.pivot);
}

}  // namespace zarno::game::logic
