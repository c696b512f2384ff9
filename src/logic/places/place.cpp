/*
 * Keeps the positions of a place in step with the states of its dynamic object and with its
 * object's picture, and stores the place in a layout that has grown by version.
 */
#include "logic/places/place.h"

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/objs_data/objs_data_reader.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

void Place::link_dyn_obj(const std::string& id, std::size_t num_states) {
  ZARNO_EXPECT(!positions.empty());
  const PlacePosition first = positions.empty() ? PlacePosition() : positions.front();
  // Added states start as copies of the first; going from 3 states to 1 drops the last two. There
  // must be at least one state, since load refuses a place without positions.
  positions.resize(num_states, first);
  dyn_obj_id = id;
}

void Place::fit_obj_picture(const ObjsDataReader& objs_data) {
  const std::string presentation = objs_data.data().presentation_name(obj_name);
  if (!objs_data.data().presentation_exists(presentation) || !objs_data.load_image(presentation)) return;
  fit_picture(positions, objs_data.image_params(presentation));
}

void Place::save(io::OStream& out) const {
  out.write_u8(4) << dyn_obj_id << positions << obj_name << shadow_name << shadow_offset << keys << light
                  << score_group << contour_dump << everpresent << index;
}

void Place::load(io::IStream& in) {
  *this = {};
  const int version = read_version(in, 4);
  in >> dyn_obj_id >> positions >> obj_name >> shadow_name;
  read_number(in, shadow_offset);
  in >> keys;
  // Fields that came later keep their defaults in older data: version 2 leaves `everpresent` true
  // and `index` at -1.
  if (version >= 1) in >> light;
  if (version >= 2) in >> score_group;
  if (version >= 3) in >> contour_dump >> everpresent;
  if (version >= 4) in >> index;
  if (positions.empty()) refuse(in, "A place has no position.");
}

}  // namespace zarno::game::logic
