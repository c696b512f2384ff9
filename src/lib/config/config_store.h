#pragma once

#include <concepts>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "lib/config/config_attribute.h"

namespace zarno::vantel {

class BasicConfigValue;

// The settings of one configuration file. A setting is found by its key, the element's name, "/@" and the
// attribute's name: "screen/@full_screen".
class ConfigStore {
 public:
  bool exists(std::string_view key) const { return find(key) != nullptr; }

  // The setting as std::string, bool, int, unsigned int or float; the fallback when it is missing. Throws
  // when its text is no such value.
  template <class Value>
  Value get(std::string_view key, const Value& fallback = {}) const {
    const ConfigAttribute* attribute = find(key);
    if (!attribute) return fallback;
    if constexpr (std::same_as<Value, std::string>) {
      return attribute->text();
    } else {
      return static_cast<Value>(*attribute);
    }
  }

  // A flag is written in full only where it is new.
  template <class Value>
  void set(std::string_view key, const Value& value) {
    if constexpr (std::same_as<Value, bool>) {
      if (exists(key)) return set_attribute(key, ConfigAttribute(value ? "1" : "0"));
    }
    set_attribute(key, ConfigAttribute(value));
  }

  // Replaces the settings by the file's. False when it can't be opened. What stands before a damage is used,
  // and the next save to the same name keeps the damaged file under another one.
  bool load(std::string_view file_name);
  bool save(std::string_view file_name);

  // Gives every registered value its setting. A setting that is missing or no such value gets the value's
  // default; true when there was one.
  bool read_values();

 private:
  friend class BasicConfigValue;
  using Attributes = std::vector<std::pair<std::string, ConfigAttribute>>;

  const ConfigAttribute* find(std::string_view key) const;
  void set_attribute(std::string_view key, ConfigAttribute attribute);

  std::map<std::string, Attributes, std::less<>> elements_;
  std::vector<const BasicConfigValue*> values_;
  std::string damaged_file_;
};

// The program's own settings and those of the player.
ConfigStore& app_config();
ConfigStore& user_config();

}  // namespace zarno::vantel
