/*
 * Creates the NecessaryObjects that suit a play mode. Pairs and images need a further attribute
 * from the XML, which read_name turns into an enum value; the object's remaining content is loaded
 * by the caller.
 */
#include <algorithm>

#include "lib/exception.h"
#include "lib/xml/xml_reader.h"
#include "logic/necessary/necessary_objects_differences.h"
#include "logic/necessary/necessary_objects_images.h"
#include "logic/necessary/necessary_objects_keys.h"
#include "logic/necessary/necessary_objects_pairs.h"
#include "logic/necessary/necessary_objects_titles.h"

namespace zarno::game::logic {
namespace {

// The attribute's value, by its number among the names.
template <class Value>
Value read_name(const vantel::XmlReader& reader, const std::string& path, const std::string& attribute,
                std::initializer_list<std::string_view> names) {
  const std::string_view name = reader.text(path + "/@" + attribute);
  // The position in the list becomes the enum value, so the names must be given in the enum's
  // order. For image_type, "icon" is at position 1 and "part" at 2.
  const auto found = std::ranges::find(names, name);
  if (found == names.end()) throw_runtime_error("Wrong " + attribute + ": " + std::string(name));
  return static_cast<Value>(found - names.begin());
}

}  // namespace

std::shared_ptr<NecessaryObjects> create_necessary_objects(PlayMode mode, const vantel::XmlReader& reader,
                                                           const std::string& path) {
  // There is no default label, so a compiler that checks switches over enums can point out a mode
  // that was forgotten.
  switch (mode) {
    case PlayMode::by_title:
      return std::make_shared<NecessaryObjectsTitles>();
    case PlayMode::search_pairs:
      return std::make_shared<NecessaryObjectsPairs>(
          read_name<PairsTaskMode>(reader, path, "task_mode", {"titles", "num"}));
    case PlayMode::search_differences:
      return std::make_shared<NecessaryObjectsDifferences>();
    case PlayMode::by_image:
      return std::make_shared<NecessaryObjectsImages>(
          read_name<ImageType>(reader, path, "image_type", {"contour", "icon", "part"}));
    case PlayMode::by_keys:
      return std::make_shared<NecessaryObjectsKeys>();
  }
  // Reached only when mode holds a value that is none of the cases.
  throw_logic_error("create_necessary_objects");
}

}  // namespace zarno::game::logic
