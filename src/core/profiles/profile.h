#pragma once

#include <map>
#include <memory>
#include <string>
#include <typeinfo>
#include <utility>

#include "lib/io/object.h"

namespace zarno::game::core {

// A player by his name, with one thing of each kind that the game keeps about him: so far that is a
// CampaignPlayer.
class Profile : public io::Object {
 public:
  Profile() = default;
  explicit Profile(std::string name) : name_(std::move(name)) {}

  const std::string& name() const { return name_; }

  // Null when he has none.
  template <class T>
  std::shared_ptr<T> property() const {
    const auto found = properties_.find(key(typeid(T)));
    return found == properties_.end() ? nullptr : std::dynamic_pointer_cast<T>(found->second);
  }
  template <class T>
  void set_property(std::shared_ptr<T> property) {
    properties_[key(typeid(T))] = std::move(property);
  }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  static const std::string& key(const std::type_info& type);

  std::string name_;
  std::map<std::string, std::shared_ptr<io::Object>> properties_;  // by the name of their class in files
};

}  // namespace zarno::game::core
