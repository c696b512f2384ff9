/*
 * Writes a player as a leading 0, his name and his properties; loading skips that number.
 * Properties are keyed by registered class name, so a class must be registered before it is used
 * as one.
 */
#include "core/profiles/profile.h"

#include "lib/exception.h"
#include "lib/io/factory.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::core {

const std::string& Profile::key(const std::type_info& type) {
  const Factory* const factory = find_factory(type);
  if (!factory) throw_logic_error(std::string("The class is not registered: ") + type.name());
  return factory->name;
}

void Profile::save(io::OStream& out) const {
  out.write_u32(0) << name_ << properties_;
}

void Profile::load(io::IStream& in) {
  in.read_u32();
  in >> name_ >> properties_;
}

}  // namespace zarno::game::core
