/*
 * Keeps a value in its store's list exactly while it lives, since read_values() follows those
 * pointers.
 */
#include "lib/config/config_value.h"

namespace zarno::vantel {

BasicConfigValue::BasicConfigValue(ConfigStore& store, std::string key)
    : store_(store), key_(std::move(key)) {
  store_.values_.push_back(this);
}

BasicConfigValue::~BasicConfigValue() {
  std::erase(store_.values_, this);
}

}  // namespace zarno::vantel
