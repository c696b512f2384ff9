#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "framework/resource_manager.h"
#include "lib/math/geometry.h"
#include "lib/properties/property_manager.h"

namespace zarno::vantel {

// What a skin is made of; see data/README.md for the forms. Files that aren't named are left out.
struct SkinFiles {
  std::string values;
  // Their values take the place of the skin's; the last one counts.
  std::vector<std::string> properties = {};
  std::string texts = {};
  std::string resources = {};
  // Pictures in the folder of the language below the data folder come before those of the same name beside
  // it.
  std::string data_folder = {};
  std::string language = {};
};

// How the game looks and what it says: values, texts, fonts and pictures by the path of a node, such as
// "menu/main/play". Whatever is missing is logged once, with the file and the key. Belongs to the main thread
// but for image_ptr.
class Skin {
 public:
  using ImagePtr = std::shared_ptr<Plim::MemoryImage>;
  // What stands in a text, such as "%name%", and what is shown for it.
  using Replacements = std::vector<std::pair<std::u16string, std::u16string>>;

  // The resources must live longer.
  Skin(Plim::ResourceManager& resources, SkinFiles files);

  const SkinFiles& files() const { return files_; }

  bool value_exist(const std::string& path, const std::string& attribute) const;
  // Empty when it is missing.
  std::string string(const std::string& path, const std::string& attribute) const;
  bool bool_value(const std::string& path, const std::string& attribute) const;
  // Both throw when the value is missing or no number.
  float float_value(const std::string& path, const std::string& attribute) const;
  int int_value(const std::string& path, const std::string& attribute) const;
  float number_or(const std::string& path, const std::string& attribute, float fallback) const;
  int int_number_or(const std::string& path, const std::string& attribute, int fallback) const;

  // The attributes of these names; zero or black when they are missing.
  math::Point2<int> position(const std::string& path) const;
  math::Point2<int> offset(const std::string& path) const;
  math::Dimensions2<int> dimensions(const std::string& path) const;
  Plim::Color color(const std::string& path) const;
  std::string path(const std::string& path) const;

  // A key is the path of an element, for its attribute "text", or a path, "/@" and an attribute. Without a
  // text the key itself is shown.
  std::u16string text(const std::string& key) const;
  bool text_exist(const std::string& key) const;
  std::u16string formatted_text(const std::string& key, const Replacements& replacements) const;

  // By their ids in the manifest of the resources. These throw when there is none:
  Plim::FontPtr font(const std::string& id) const;
  ImagePtr image(const std::string& id) const;
  // These don't:
  Plim::FontPtr find_font(const std::string& id) const { return resources_.FindFont(id); }
  ImagePtr find_image(const std::string& id) const { return resources_.FindImage(id); }

  // What a node shows or writes with: the resource whose id is the path, or else the one that its attribute
  // "id" names; for pictures, at last, the file of its attribute "path". None when there is nothing.
  Plim::FontPtr node_font(const std::string& path) const;
  ImagePtr node_image(const std::string& path) const;
  // The node's font, or a plain one, so that there is always something to read.
  Plim::FontPtr text_font(const std::string& path) const;

  // The picture of a file, whose name may lack the extension; none when there is none. All who ask while
  // somebody holds it get the same one; with `no_cache` it belongs to the caller alone. For any thread.
  ImagePtr image_ptr(const std::string& file, bool no_cache = false) const;

  // Throws when one of the group can't be loaded.
  void load_resources(const std::string& group);

  // Reads the values again when a file of theirs has changed. What was taken out of a file stays until the
  // next start.
  void follow_files();
  // Reads values and texts again and forgets the pictures.
  void clear_cache();

  // From now on this file has the values that the skin's own files don't.
  void set_fallback(std::string values_file);

 private:
  friend class SkinProperties;

  // When a file was changed last, and its size; tells whether it has changed again.
  using FileState = std::pair<std::int64_t, std::uint64_t>;

  std::vector<FileState> value_file_states() const;
  void read_values();
  void read_texts();
  const std::string* find_value(const std::string& path, const std::string& attribute) const;
  const std::u16string* find_text(const std::string& key) const;
  // None is reported.
  template <class Value>
  std::optional<Value> read(const std::string& path, const std::string& attribute) const;
  void report(const std::string& file, const std::string& what, const std::string& key) const;

  Plim::ResourceManager& resources_;
  SkinFiles files_;
  std::string fallback_file_;
  std::vector<FileState> value_files_;
  properties::PropertyManager values_;  // a group for every node
  std::unordered_map<std::string, std::u16string> texts_;
  mutable std::set<std::string> reported_;
};

// The skin of the application, and the one that all its languages share, whose values also stand in for those
// that the application's lacks. Both exist from their creation to release_skins; every control must be gone
// by then.
Skin& skin();
Skin& common_skin();
void create_app_skin(Plim::ResourceManager& resources, SkinFiles files);
void create_common_skin(Plim::ResourceManager& resources, SkinFiles files);
void release_skins();
// For those that exist; see Skin::follow_files.
void follow_skin_files();

}  // namespace zarno::vantel
