/*
 * Reads properties through the manager and looks the group up by name at each use, since the group
 * may be removed while the holder lives.
 */
#include "lib/properties/property_holder.h"

#include "lib/math/pair_text.h"
#include "platform/text.h"

namespace zarno::properties {

PropertyHolder::PropertyHolder(PropertyManager& manager, const std::string& group_name)
    : manager_(manager), group_name_(group_name) {
  manager.create_group(group_name);
}

PropertyHolder::~PropertyHolder() {
  // Updaters mustn't outlive their holder; when the group is gone, its registrations went with it.
  if (Properties* group = manager_.find_group(group_name_)) group->remove_updaters(*this);
}

std::string PropertyHolder::get_string(const std::string& name, const std::string& default_value,
                                       const PropertyValueUpdater& updater) {
  Properties* group = manager_.find_group(group_name_);
  if (!group) return default_value;
  if (!group->find_property(name)) group->set_value(name, default_value);
  // A copy, because the updater may change the group and leave a pointer into it dangling.
  const std::string value = *group->find_property(name);
  if (updater) {
    group->add_updater(name, *this, updater);
    updater(value);
  }
  return value;
}

float PropertyHolder::get_float(const std::string& name, float default_value,
                                const PropertyValueUpdater& updater) {
  // The default goes in as text, so a missing property is stored like any other.
  return leading_number<float>(get_string(name, platform::number_text(default_value), updater));
}

}  // namespace zarno::properties
