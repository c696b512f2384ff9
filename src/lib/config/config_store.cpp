/*
 * Keeps settings in memory as lists of attributes under their element's path. load() replaces them
 * from an XML file, read_values() then passes them to the registered values and fills in defaults,
 * and save() writes them all out. The registered values outlast a load, and damaged_file_ carries
 * the news of a broken file from load() to save().
 */
#include "lib/config/config_store.h"

#include <algorithm>

#include "lib/config/config_value.h"
#include "lib/exception.h"
#include "lib/log.h"
#include "lib/xml/flat_xml.h"
#include "lib/xml/xml_parser.h"
#include "platform/files.h"

namespace zarno::vantel {
namespace {

struct Key {
  std::string_view element;
  std::string_view attribute;
};

// For "screen/@lx" the '@' is at 7, so the element is the first 6 characters, "screen", and the
// attribute is "lx". A key without '@', or with it in front, is taken whole as an attribute of the
// element with the empty path. The parts point into the given key.
Key split(std::string_view key) {
  const std::size_t at = key.rfind('@');
  if (at == key.npos || at == 0) return {{}, key};
  return {key.substr(0, at - 1), key.substr(at + 1)};
}

}  // namespace

const ConfigAttribute* ConfigStore::find(std::string_view key) const {
  const Key wanted = split(key);
  const auto element = elements_.find(wanted.element);
  if (element == elements_.end()) return nullptr;
  for (const auto& [name, attribute] : element->second) {
    if (name == wanted.attribute) return &attribute;
  }
  return nullptr;
}

void ConfigStore::set_attribute(std::string_view key, ConfigAttribute attribute) {
  if (ConfigAttribute* const found = const_cast<ConfigAttribute*>(find(key))) {
    *found = std::move(attribute);
    return;
  }
  const Key added = split(key);
  elements_[std::string(added.element)].emplace_back(added.attribute, std::move(attribute));
}

bool ConfigStore::load(std::string_view file_name) {
  // Cleared before the file is opened, so a failed load leaves no settings.
  elements_.clear();
  damaged_file_.clear();
  Plim::XMLParser parser;
  if (!parser.OpenXmlFile(file_name)) return false;
  Plim::ParsedXmlElement element;
  while (parser.ReadElement(element)) {
    if (element.attributes.empty()) continue;
    const std::string path = parser.Section();
    // Cuts the path after its first slash, so "root/screen" is kept as "screen". Without a slash
    // npos + 1 wraps to 0 and the path stays whole.
    Attributes& attributes = elements_[path.substr(path.find('/') + 1)];
    for (const auto& [name, value] : element.attributes) {
      // Of elements that stand twice, the first counts.
      const bool is_known = std::ranges::count(attributes, name, &Attributes::value_type::first) != 0;
      if (!is_known) attributes.emplace_back(name, ConfigAttribute(value));
    }
  }
  if (parser.HasFailed()) {
    log_error(parser.ErrorMessage());
  } else if (!parser.Section().empty()) {
    log_error("Unexpected End of File in File '" + parser.FileName() + "'");
  } else {
    return true;
  }
  damaged_file_ = file_name;
  return true;
}

bool ConfigStore::save(std::string_view file_name) {
  if (damaged_file_ == file_name && platform::exists(file_name)) {
    const std::string kept = platform::set_aside(file_name);
    // Without the old file out of the way nothing is written, so its content isn't lost.
    if (kept.empty()) return false;
    log_error("The damaged file is kept as " + kept);
  }
  damaged_file_.clear();

  Plim::FlatXml file("root");
  for (const auto& [path, attributes] : elements_) {
    file.BeginElement(path);
    for (const auto& [name, attribute] : attributes) file.AddAttribute(name, attribute.text());
    file.EndElement();
  }
  return file.Save(file_name);
}

bool ConfigStore::read_values() {
  bool any_default = false;
  for (const BasicConfigValue* const value : values_) {
    bool needs_default = !exists(value->key());
    try {
      if (!needs_default) value->read();
    } catch (const Exception& exception) {
      log_error(value->key() + " gets its default: " + exception.what());
      needs_default = true;
    }
    if (!needs_default) continue;
    // If an int setting with the default 1024 has the text "wide", the first read throws, "1024"
    // replaces the text and the second read takes it up.
    value->store_default();
    value->read();
    any_default = true;
  }
  return any_default;
}

// Made at the first call, so global values can register in whatever order their files are
// initialized. The store is complete before such a value is, and is therefore destroyed after it,
// when the value's destructor has already left the list.
ConfigStore& app_config() {
  static ConfigStore store;
  return store;
}

ConfigStore& user_config() {
  static ConfigStore store;
  return store;
}

}  // namespace zarno::vantel
