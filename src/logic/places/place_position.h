#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs_data/image_params.h"
#include "logic/places/place_quad.h"

namespace zarno::game::logic {

// Where an object stands and how it is drawn there.
struct PlacePosition {
  std::int32_t window_index = 0;
  std::int32_t plane_index = -1;  // -1: not in the scene
  math::Point2<float> position;   // the object's point, on its plane
  std::int32_t level = 0;         // the higher, the nearer to the eye
  bool visible = false;
  PlaceQuad image;
  PlaceQuad shadow;
  std::string name;  // a label for the level's designer

  friend bool operator==(const PlacePosition&, const PlacePosition&) = default;

  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

// What belongs to a state of the thing that an object stands in. A state without a position of its own has
// the last one; there must be one.
const PlacePosition& position_in_state(const std::vector<PlacePosition>& positions, int state);

// The corners follow the picture in all of them.
void fit_picture(std::vector<PlacePosition>& positions, const ImageParams& image);

}  // namespace zarno::game::logic
