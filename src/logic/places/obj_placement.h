#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs_data/image_params.h"
#include "logic/places/place_position.h"

namespace zarno::game::logic {

struct Place;

// An object that was chosen for this play of the level, and all that its place says about it.
struct ObjPlacement {
  std::string obj_name;
  std::string shadow_name;
  math::Vector2<float> shadow_offset;
  PlacePosition position;
  std::string dyn_obj_id;                // what it stands in; empty for nothing
  std::vector<PlacePosition> positions;  // one for each state of that
  bool light = false;
  std::int32_t score_group = 0;

  ObjPlacement() = default;
  // Levels with two windows show the same place in both.
  ObjPlacement(const std::string& obj_name, const Place& place, std::int32_t window_index);

  // The place was marked for some picture; this is the chosen object's own.
  void fit_picture(const ImageParams& image);

  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
