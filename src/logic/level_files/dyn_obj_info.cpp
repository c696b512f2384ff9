/*
 * Writes dynamic objects and their states to binary streams and reads them back. A leading byte is
 * skipped on loading, and the fields after it must stand in the same order in `save` and `load`.
 */
#include "logic/level_files/dyn_obj_info.h"

#include "lib/io/ostream.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

void DynObjState::save(io::OStream& out) const {
  out.write_u8(0) << presentation << position << separate_window << movement;
}

void DynObjState::load(io::IStream& in) {
  in.read_u8();
  in >> presentation >> position >> separate_window >> movement;
}

void DynObjInfo::save(io::OStream& out) const {
  out.write_u8(0) << obj_name << id << states << locked << key_name << mini_game_type << mini_game_id;
}

void DynObjInfo::load(io::IStream& in) {
  in.read_u8();
  in >> obj_name >> id >> states >> locked >> key_name >> mini_game_type >> mini_game_id;
  // An empty list reads without error, so it has to be tested for here.
  if (states.empty()) refuse(in, "A dynamic object has no state.");
}

}  // namespace zarno::game::logic
