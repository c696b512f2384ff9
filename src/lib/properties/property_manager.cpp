/*
 * Fills the groups from a file and writes them back, in a binary or an XML form picked by a pair
 * of functions. Both loaders build the groups through create_group() and set_value(), as any other
 * caller would, so loading sets the modified flag and open() clears it afterwards. Failures inside
 * a form arrive as exceptions and end in the log.
 */
#include "lib/properties/property_manager.h"

#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "lib/xml/flat_xml.h"
#include "lib/xml/xml_document.h"
#include "platform/files.h"

namespace zarno::properties {
namespace {

void load_binary(PropertyManager& manager, const std::string& file_name) {
  io::IArcStream in(file_name);
  in.read_u32();  // version
  // Each group is its name, the number of its properties, then pairs of name and value.
  // save_binary() must write the same order.
  for (std::uint32_t groups = in.read_count(); groups != 0; --groups) {
    std::string name, value;
    in >> name;
    Properties& group = manager.create_group(name);
    for (std::uint32_t properties = in.read_count(); properties != 0; --properties) {
      in >> name >> value;
      group.set_value(name, value);
    }
  }
}

void save_binary(const PropertyManager& manager, const std::string& file_name) {
  io::OFStream out(file_name);
  out.write_u32(0).write_u32(static_cast<std::uint32_t>(manager.groups().size()));
  for (const auto& [name, group] : manager.groups()) {
    out << name;
    out.write_u32(static_cast<std::uint32_t>(group.all().size()));
    for (const Property& property : group.all()) out << property.name << property.value;
  }
  out.close();
}

void load_groups(PropertyManager& manager, const std::string& parent,
                 const vantel::xml::Node::Children& elements) {
  for (const vantel::xml::Node& element : elements) {
    // Nesting becomes a path: a "button" inside "menu" gives the group "menu/button". An element
    // without attributes makes no group of its own but still adds to the path.
    const std::string path = parent + std::string(element.name());
    for (const auto& [name, value] : element.attributes())
      manager.create_group(path).set_value(std::string(name), std::string(value));
    load_groups(manager, path + "/", element.children());
  }
}

void load_xml(PropertyManager& manager, const std::string& file_name) {
  vantel::xml::Document document;
  if (!document.load(file_name) || !document.is_whole()) throw_runtime_error("It is no whole XML file.");
  // The root element's own name and attributes are passed over; paths begin at its children.
  for (const vantel::xml::Node& top : document.roots()) load_groups(manager, "", top.children());
}

void save_xml(const PropertyManager& manager, const std::string& file_name) {
  Plim::FlatXml file("properties");
  for (const auto& [name, group] : manager.groups()) {
    // Loading makes groups only from attributes, so an empty one would not come back anyway.
    if (group.all().empty()) continue;
    file.BeginElement(name);
    for (const Property& property : group.all()) file.AddAttribute(property.name, property.value);
    file.EndElement();
  }
  if (!file.Save(file_name)) throw_runtime_error(file_name + " can't be written.");
}

}  // namespace

const FileForm xml_form{load_xml, save_xml};
const FileForm binary_form{load_binary, save_binary};

void PropertyManager::open(const std::string& file_name) {
  // Remembered before the file is looked for, so that a missing one can be created by the first
  // save.
  file_name_ = file_name;
  groups_.clear();
  if (!Plim::PakFileExists(file_name)) return;
  try {
    form_.load(*this, file_name);
    modified_ = false;
  } catch (const std::exception& failure) {
    // The loader may have failed halfway, so the groups it had already made are dropped.
    groups_.clear();
    log_error("The properties are set aside as '" + platform::set_aside(file_name) + "': " + failure.what());
  }
}

void PropertyManager::save_if_modified() {
  if (!modified_ || file_name_.empty()) return;
  try {
    form_.save(*this, file_name_);
    // Reached only when saving didn't throw; otherwise the flag stays set.
    modified_ = false;
  } catch (const std::exception& failure) {
    log_error(std::string("The properties can't be saved: ") + failure.what());
  }
}

Properties* PropertyManager::find_group(const std::string& name) {
  const auto found = groups_.find(name);
  return found == groups_.end() ? nullptr : &found->second;
}

Properties& PropertyManager::create_group(const std::string& name) {
  // Every group gets a reference to this manager's flag. The map never moves its elements, so
  // pointers and references to a group hold until it is removed or open() clears them all.
  const auto [group, is_new] = groups_.try_emplace(name, modified_);
  modified_ |= is_new;
  return group->second;
}

void PropertyManager::remove_group(const std::string& name) {
  modified_ |= groups_.erase(name) != 0;
}

}  // namespace zarno::properties
