#pragma once

#include <string>

#include "lib/io/object.h"

namespace zarno::vantel {
class XmlReader;
}

namespace zarno::game::logic {

// What is left to do once everything is found: a dynamic object that must be opened then, and not before.
// Most levels have none.
struct NecessaryAction {
  std::string title_key;
  std::string dyn_obj_id;

  bool exists() const { return !title_key.empty() && !dyn_obj_id.empty(); }

  void load_xml(const vantel::XmlReader& reader, const std::string& path);
  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
