/*
 * Keeps the properties in a list that is searched from the front, and beside it the updaters that
 * holders registered for a name. Additions, changed values and removals set the owner's flag.
 */
#include "lib/properties/properties.h"

#include <algorithm>

namespace zarno::properties {

const std::string* Properties::find_property(const std::string& name) const {
  // The pointer holds only until a property is added or removed.
  const auto found = std::ranges::find(properties_, name, &Property::name);
  return found == properties_.end() ? nullptr : &found->value;
}

void Properties::set_value(const std::string& name, const std::string& value) {
  const auto found = std::ranges::find(properties_, name, &Property::name);
  if (found == properties_.end()) {
    properties_.push_back({name, value});
    modified_ = true;
    return;
  }
  // An equal value neither sets the flag nor calls updaters, which also ends a circle of updaters
  // that set the same value again.
  if (found->value == value) return;
  found->value = value;
  modified_ = true;

  // An updater may add others or end their holders.
  std::vector<std::weak_ptr<PropertyValueUpdater>> updaters;
  for (const Registration& registration : registrations_) {
    if (registration.property == name) updaters.push_back(registration.updater);
  }
  for (const auto& registered : updaters) {
    // Locking keeps the function alive while it runs, even if it removes its own registration. One
    // that an earlier updater removed no longer locks and is skipped.
    if (const auto updater = registered.lock()) (*updater)(value);
  }
}

void Properties::remove_property(const std::string& name) {
  if (std::erase_if(properties_, [&](const Property& property) { return property.name == name; }) == 0)
    return;
  std::erase_if(registrations_,
                [&](const Registration& registration) { return registration.property == name; });
  modified_ = true;
}

void Properties::add_updater(const std::string& name, const PropertyHolder& holder,
                             PropertyValueUpdater updater) {
  registrations_.push_back({name, &holder, std::make_shared<PropertyValueUpdater>(std::move(updater))});
}

void Properties::remove_updaters(const PropertyHolder& holder) {
  std::erase_if(registrations_,
                [&](const Registration& registration) { return registration.holder == &holder; });
}

}  // namespace zarno::properties
