#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace zarno::properties {

class PropertyHolder;

struct Property {
  std::string name;
  std::string value;
};

using PropertyValueUpdater = std::function<void(const std::string& value)>;

// One group of named texts, in the order in which they came, with those who want to hear of their changes.
class Properties {
 public:
  // Sets `modified` at every change.
  explicit Properties(bool& modified) : modified_(modified) {}
  Properties(const Properties&) = delete;
  Properties& operator=(const Properties&) = delete;

  const std::vector<Property>& all() const { return properties_; }
  // Null when there is none.
  const std::string* find_property(const std::string& name) const;
  // A new property goes to the end. When an old one gets another value, its updaters are called.
  void set_value(const std::string& name, const std::string& value);
  // Its updaters go with it.
  void remove_property(const std::string& name);

  void add_updater(const std::string& name, const PropertyHolder& holder, PropertyValueUpdater updater);
  void remove_updaters(const PropertyHolder& holder);

 private:
  struct Registration {
    std::string property;
    const PropertyHolder* holder;
    std::shared_ptr<PropertyValueUpdater> updater;
  };

  bool& modified_;
  std::vector<Property> properties_;
  std::vector<Registration> registrations_;
};

}  // namespace zarno::properties
