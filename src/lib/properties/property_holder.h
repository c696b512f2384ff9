#pragma once

#include <string>

#include "lib/properties/property_manager.h"

namespace zarno::properties {

// What a control or screen knows of its group. While the group is gone it reads its defaults. The manager
// must outlive it.
class PropertyHolder {
 public:
  PropertyHolder(PropertyManager& manager, const std::string& group_name);
  virtual ~PropertyHolder();
  PropertyHolder(const PropertyHolder&) = delete;
  PropertyHolder& operator=(const PropertyHolder&) = delete;

  // Empty while the group is gone.
  std::string group_name() const { return manager_.find_group(group_name_) ? group_name_ : std::string(); }

  // A property that is missing is made with the default. The updater is called now and after every change, as
  // long as this holder lives.
  virtual std::string get_string(const std::string& name, const std::string& default_value,
                                 const PropertyValueUpdater& updater = {});
  // 0 when the text begins with no number.
  float get_float(const std::string& name, float default_value, const PropertyValueUpdater& updater = {});

 private:
  PropertyManager& manager_;
  std::string group_name_;
};

}  // namespace zarno::properties
