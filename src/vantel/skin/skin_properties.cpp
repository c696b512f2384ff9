/*
 * Reads an attribute from the skin and, when given an updater, registers it for the attribute's
 * node before calling it with the present value.
 */
#include "vantel/skin/skin_properties.h"

#include "vantel/skin/skin.h"

namespace zarno::vantel {

SkinProperties::SkinProperties(Skin& skin, const std::string& path)
    : PropertyHolder(skin.values_, path), skin_(skin) {}

std::string SkinProperties::get_string(const std::string& name, const std::string& default_value,
                                       const properties::PropertyValueUpdater& updater) {
  const std::string* const found = skin_.find_value(group_name(), name);
  const std::string value = found ? *found : default_value;
  // A missing attribute still calls the updater, with the default.
  if (updater) {
    skin_.values_.create_group(group_name()).add_updater(name, *this, updater);
    updater(value);
  }
  return value;
}

}  // namespace zarno::vantel
