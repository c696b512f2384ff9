#pragma once

#include <cstddef>
#include <cstdint>
#include <list>
#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs_data/keys_holder.h"
#include "logic/places/place_position.h"

namespace zarno::game::logic {

class ObjsDataReader;

// A spot of the scene where an object can stand. The level's designer marks the places; each play of the
// level chooses anew which object stands in which of them.
//
// A place can belong to a dynamic object, such as a drawer. Then it has a position for each of that object's
// states, and what stands there moves and hides with it.
struct Place {
  std::int32_t index = -1;  // its number within the level
  std::string dyn_obj_id;   // empty when it stands free
  std::string obj_name;     // the object that always stands here; empty when it is chosen
  KeysHolder keys;          // only objects that have them are chosen
  std::vector<PlacePosition> positions;
  std::string shadow_name;
  math::Vector2<float> shadow_offset;
  bool light = false;            // a lamp that stands here is lit
  std::int32_t score_group = 0;  // which prizes the object is worth
  bool everpresent = true;       // otherwise some plays leave it empty
  bool contour_dump = true;      // the designer's dump of outlines has it

  // Puts the place into a dynamic object that has so many states. An empty id and one state set it free.
  void link_dyn_obj(const std::string& id, std::size_t num_states);

  // Marks the place for the picture of its object. Without one it stays as it is.
  void fit_obj_picture(const ObjsDataReader& objs_data);

  void save(io::OStream& out) const;
  // Fails when the place has no position.
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
