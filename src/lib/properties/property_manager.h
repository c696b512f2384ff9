#pragma once

#include <map>
#include <string>

#include "lib/properties/properties.h"

namespace zarno::properties {

class PropertyManager;

// How the groups stand in a file. Both throw when they fail.
struct FileForm {
  void (*load)(PropertyManager& manager, const std::string& file_name);
  void (*save)(const PropertyManager& manager, const std::string& file_name);
};
extern const FileForm binary_form;
// A group is an element of a "properties.xml", its properties are the attributes.
extern const FileForm xml_form;

// Owns the groups of one file and writes it back when something has changed, at the latest at its own end.
class PropertyManager {
 public:
  explicit PropertyManager(const FileForm& form = binary_form) : form_(form) {}
  ~PropertyManager() { save_if_modified(); }
  PropertyManager(const PropertyManager&) = delete;
  PropertyManager& operator=(const PropertyManager&) = delete;

  // The groups become those of the file. One that can't be read is set aside under another name.
  void open(const std::string& file_name);
  // When it fails, the old file stands and the next call tries again.
  void save_if_modified();

  const std::map<std::string, Properties>& groups() const { return groups_; }
  Properties* find_group(const std::string& name);
  // The one there is, or a new one.
  Properties& create_group(const std::string& name);
  void remove_group(const std::string& name);

 private:
  const FileForm& form_;
  std::string file_name_;
  bool modified_ = false;
  std::map<std::string, Properties> groups_;
};

}  // namespace zarno::properties
