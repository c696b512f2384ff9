#pragma once

#include <functional>
#include <string>

#include "lib/properties/property_holder.h"
#include "vantel/skin/value_text.h"

namespace zarno::vantel {

class Skin;

// The attributes of one node of a skin, for those who want to follow them while the program runs. The skin
// must live longer.
class SkinProperties final : public properties::PropertyHolder {
 public:
  SkinProperties(Skin& skin, const std::string& path);

  // The skin stays as it is: what is missing there is the default, and isn't made.
  std::string get_string(const std::string& name, const std::string& default_value,
                         const properties::PropertyValueUpdater& updater = {}) override;

  // Gives the value to `use`, now if there is one and after every change of it.
  template <class Value>
  void follow(const std::string& attribute, std::function<void(const Value&)> use) {
    get_string(attribute, {}, [use = std::move(use)](const std::string& text) {
      if (const auto value = parse_value<Value>(text)) use(*value);
    });
  }

 private:
  Skin& skin_;
};

}  // namespace zarno::vantel
