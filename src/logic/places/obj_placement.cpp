/*
 * Copies out of a Place what one play of the level needs, so that later changes to the place don't
 * reach the placement. The first entry of `positions` is copied once more into `position`, and
 * from then on whatever changes the one must change the other, as fit_picture does.
 */
#include "logic/places/obj_placement.h"

#include "lib/io/ostream.h"
#include "logic/places/checked_reading.h"
#include "logic/places/place.h"

namespace zarno::game::logic {

ObjPlacement::ObjPlacement(const std::string& obj_name, const Place& place, std::int32_t window_index)
    : obj_name(obj_name),
      shadow_name(place.shadow_name),
      shadow_offset(place.shadow_offset),
      dyn_obj_id(place.dyn_obj_id),
      positions(place.positions),
      light(place.light),
      score_group(place.score_group) {
  for (PlacePosition& state_position : positions) state_position.window_index = window_index;
  // Comes after the loop, so that the copy carries the window index too.
  position = position_in_state(positions, 0);
}

void ObjPlacement::fit_picture(const ImageParams& image) {
  position.image.set_dimensions(image.size, image.pivot);
  logic::fit_picture(positions, image);
}

void ObjPlacement::save(io::OStream& out) const {
  out.write_u8(0) << obj_name << shadow_name << shadow_offset << position << dyn_obj_id << positions << light
                  << score_group;
}

void ObjPlacement::load(io::IStream& in) {
  in.read_u8();
  in >> obj_name >> shadow_name;
  read_number(in, shadow_offset);
  in >> position >> dyn_obj_id >> positions >> light >> score_group;
}

}  // namespace zarno::game::logic
