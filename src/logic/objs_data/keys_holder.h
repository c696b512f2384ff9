#pragma once

#include <initializer_list>
#include <set>
#include <string>

#include "lib/io/object.h"

namespace zarno::game::logic {

// A set of words such as "fruit" or "match". Pictures carry keys; a place, a task or a lamp asks for some,
// and only a picture that has all of them will do. Who asks for none takes every picture.
class KeysHolder {
 public:
  KeysHolder() = default;
  KeysHolder(std::initializer_list<std::string> keys) : keys_(keys) {}

  void add(std::string key) { keys_.insert(std::move(key)); }
  // Whether all keys of the other set are here too.
  bool contains(const KeysHolder& asked) const;
  friend bool operator==(const KeysHolder&, const KeysHolder&) = default;

  // Writes the keys to the log.
  void dump() const;

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  std::set<std::string> keys_;
};

}  // namespace zarno::game::logic
