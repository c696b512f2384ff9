/*
 * Reads the two keys of a necessary action from XML, and stores and restores them in binary form.
 */
#include "logic/level_files/necessary_action.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/xml/xml_reader.h"

namespace zarno::game::logic {

void NecessaryAction::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  title_key = reader.text(path + "/@title_key");
  dyn_obj_id = reader.text(path + "/@dyn_obj_id");
}

void NecessaryAction::save(io::OStream& out) const {
  out.write_u8(0) << title_key << dyn_obj_id;
}

void NecessaryAction::load(io::IStream& in) {
  // Steps over the leading byte that save writes; the fields follow in the same order.
  in.read_u8();
  in >> title_key >> dyn_obj_id;
}

}  // namespace zarno::game::logic
