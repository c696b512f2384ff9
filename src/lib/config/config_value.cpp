#include "lib/config/config_value.h"

#include <algorithm>

#include "lib/exception.h"

namespace zarno::vantel {

BasicConfigValue::BasicConfigValue(ConfigStore& store, std::string key)
    : store_(store), key_(std::move(key)) {
  if (std::ranges::find(store_.values_, key_, &BasicConfigValue::key) != store_.values_.end()) {
    throw_logic_error("Declared twice: " + key_);
  }
  store_.values_.push_back(this);
}

BasicConfigValue::~BasicConfigValue() {
  std::erase(store_.values_, this);
}

}  // namespace zarno::vantel
