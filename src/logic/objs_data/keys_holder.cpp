/*
 * Compares, logs and stores sets of words, relying on the sorted order of std::set.
 */
#include "logic/objs_data/keys_holder.h"

#include <algorithm>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"

namespace zarno::game::logic {

bool KeysHolder::contains(const KeysHolder& asked) const {
  // The algorithm needs both ranges sorted, as the sets are. An empty asked set is contained in
  // any other.
  return std::ranges::includes(keys_, asked.keys_);
}

void KeysHolder::dump() const {
  static LogChannel channel("Logic.KeysHolder");
  channel.record() << "Dumping keys...";
  for (const std::string& key : keys_) channel.record() << key;
}

void KeysHolder::save(io::OStream& out) const {
  // The leading zero byte is what load reads and drops before the keys.
  out.write_u8(0) << keys_;
}

void KeysHolder::load(io::IStream& in) {
  in.read_u8();
  in >> keys_;
}

}  // namespace zarno::game::logic
