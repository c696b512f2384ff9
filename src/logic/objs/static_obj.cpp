/*
 * Takes the picture's name from the object's catalogue entry, and adds a byte of its own after the
 * base class's saved data.
 */
#include "logic/objs/static_obj.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "logic/objs_data/obj_data.h"

namespace zarno::game::logic {

std::string StaticObj::presentation_curr_name() const {
  const auto data = obj_data();
  // Without a game or an entry, there is no picture.
  return data ? data->presentation_name() : std::string();
}

void StaticObj::save(io::OStream& out) const {
  MaterialObj::save(out);
  out.write_u8(0);
}

void StaticObj::load(io::IStream& in) {
  MaterialObj::load(in);
  in.read_u8();
}

}  // namespace zarno::game::logic
