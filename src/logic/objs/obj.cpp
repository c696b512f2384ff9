/*
 * The base part of a saved object: one byte, dropped on loading.
 */
#include "logic/objs/obj.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::logic {

void Obj::save(io::OStream& out) const {
  out.write_u8(0);
}

void Obj::load(io::IStream& in) {
  in.read_u8();
}

}  // namespace zarno::game::logic
