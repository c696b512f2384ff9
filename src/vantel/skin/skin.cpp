/*
 * Reads XML files into two tables, values by node path and attribute and texts by path, "/@" and
 * attribute, and answers from them; fonts and pictures come from the resource manager. Lookups of
 * values go through find_value(), and the typed ones parse the text anew on each call. Lookups
 * that can't do without an entry log its absence through report(). At the end stand the two shared
 * skins, which have to be created before skin() and common_skin() are called.
 */
#include "vantel/skin/skin.h"

#include <algorithm>
#include <utility>

#include "framework/image_lib.h"
#include "framework/sys_font.h"
#include "lib/exception.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "lib/xml/xml_document.h"
#include "platform/files.h"
#include "platform/text.h"
#include "vantel/skin/value_text.h"

namespace zarno::vantel {
namespace {

// Calls `visit(path, attribute)` for every attribute below the nodes.
template <class Nodes, class Visit>
void visit_attributes(const Nodes& nodes, const std::string& parent, const Visit& visit) {
  for (const xml::Node& node : nodes) {
    // The path grows by one name per level, as from "menu" to "menu/main" to "menu/main/play".
    // Siblings of the same name share a path, so where the visitor assigns by path, the later one
    // wins.
    const std::string path =
        parent.empty() ? std::string(node.name()) : parent + "/" + std::string(node.name());
    for (const xml::Attribute& attribute : node.attributes()) visit(path, attribute);
    visit_attributes(node.children(), path, visit);
  }
}

// Never stops the caller for a bad file: without a name the document is simply empty, and a file
// that can't be read is logged.
xml::Document open_skin_file(const std::string& name) {
  xml::Document document;
  if (!name.empty() && !document.load(name)) log_error("The skin file \"" + name + "\" can't be read");
  return document;
}

}  // namespace

Skin::Skin(Plim::ResourceManager& resources, SkinFiles files)
    : resources_(resources), files_(std::move(files)) {
  // Unlike the main files of values and texts, a named manifest that can't be read ends the
  // construction with an exception.
  if (!files_.resources.empty() && !resources_.ReadManifest(files_.resources))
    throw_runtime_error(resources_.ErrorText());
  read_values();
  read_texts();
}

// Values

std::vector<Skin::FileState> Skin::value_file_states() const {
  std::vector<FileState> states;
  const auto add = [&](const std::string& name) {
    // A file without a status gets a default one, so that the list also changes when a file
    // appears or vanishes.
    const platform::FileStatus status = Plim::PakFileStatus(name).value_or(platform::FileStatus{});
    states.emplace_back(status.modified, status.size);
  };
  add(fallback_file_);
  add(files_.values);
  std::ranges::for_each(files_.properties, add);
  return states;
}

void Skin::read_values() {
  // Noted before the reading. A file that is written to meanwhile then differs from this state at
  // the next follow_files() and is read again.
  value_files_ = value_file_states();
  // Gathered here first, so that each value is set once, in its final form, and never passes
  // through that of a lower file.
  std::map<std::pair<std::string, std::string>, std::string> values;
  const auto keep = [&](const std::string& path, const xml::Attribute& attribute) {
    values[{path, std::string(attribute.name)}] = attribute.value;
  };
  // The order makes the rank, since keep() overwrites: a width of 10 in the fallback and 20 in the
  // skin's own file ends as 20, and a property file may still replace that.
  for (const std::string& name : {fallback_file_, files_.values})
    visit_attributes(open_skin_file(name).roots(), {}, keep);
  for (const std::string& name : files_.properties) {
    const xml::Document properties(name);
    // The top node of a property file only wraps the rest: its name isn't part of the paths and
    // its own attributes are skipped. In the other files the top node's name begins the path.
    for (const xml::Node& top : properties.roots()) visit_attributes(top.children(), {}, keep);
  }
  for (const auto& [place, value] : values) values_.create_group(place.first).set_value(place.second, value);
}

void Skin::follow_files() {
  if (value_files_ != value_file_states()) read_values();
}

void Skin::clear_cache() {
  read_values();
  read_texts();
  resources_.Files().Clear();
}

void Skin::set_fallback(std::string values_file) {
  fallback_file_ = std::move(values_file);
  // All files are read again because the fallback may only fill gaps; read alone, it would
  // overwrite the skin's own values.
  read_values();
}

const std::string* Skin::find_value(const std::string& path, const std::string& attribute) const {
  const auto node = values_.groups().find(path);
  return node == values_.groups().end() ? nullptr : node->second.find_property(attribute);
}

void Skin::report(const std::string& file, const std::string& what, const std::string& key) const {
  // insert() tells whether the key is new, so a lookup in every step logs once. The set changes
  // without a lock even in const lookups, so image_ptr(), which any thread may call, must not
  // report through here.
  if (reported_.insert(file + what + key).second)
    log_error("\"" + file + "\" has no " + what + " \"" + key + "\"");
}

template <class Value>
std::optional<Value> Skin::read(const std::string& path, const std::string& attribute) const {
  const std::string* const text = find_value(path, attribute);
  const std::optional<Value> value = text ? parse_value<Value>(*text) : std::nullopt;
  // A missing value and one that can't be parsed end alike. The log names the main file of values,
  // even when the text came from the fallback or a property file.
  if (!value) report(files_.values, "value for", path + "/@" + attribute);
  return value;
}

bool Skin::value_exist(const std::string& path, const std::string& attribute) const {
  return find_value(path, attribute) != nullptr;
}

std::string Skin::string(const std::string& path, const std::string& attribute) const {
  const std::string* const value = find_value(path, attribute);
  return value ? *value : std::string();
}

bool Skin::bool_value(const std::string& path, const std::string& attribute) const {
  // Only the exact text "true" counts: "1", "True" and a missing attribute all give false, and
  // nothing is logged.
  return string(path, attribute) == "true";
}

namespace {

template <class Number>
Number require(std::optional<Number> number, const std::string& path, const std::string& attribute) {
  // By now read() has reported the place, so the log has an entry for it besides the exception.
  if (!number) {
    throw_runtime_error("Attempt to read incorrect value of parameter '" + attribute + "' on a path '" +
                        path + "'");
  }
  return *number;
}

}  // namespace

float Skin::float_value(const std::string& path, const std::string& attribute) const {
  return require(read<float>(path, attribute), path, attribute);
}

int Skin::int_value(const std::string& path, const std::string& attribute) const {
  return require(read<int>(path, attribute), path, attribute);
}

float Skin::number_or(const std::string& path, const std::string& attribute, float fallback) const {
  // Asked first because read() would report a missing value, which is allowed here. A value that
  // is there but is no number is reported and gives the fallback, too.
  return value_exist(path, attribute) ? read<float>(path, attribute).value_or(fallback) : fallback;
}

int Skin::int_number_or(const std::string& path, const std::string& attribute, int fallback) const {
  return value_exist(path, attribute) ? read<int>(path, attribute).value_or(fallback) : fallback;
}

math::Point2<int> Skin::position(const std::string& path) const {
  // Zero stands in for a missing position, but read() logs it. Where the attribute is optional,
  // ask value_exist() first.
  return read<math::Point2<int>>(path, "position").value_or(math::Point2<int>{});
}

math::Point2<int> Skin::offset(const std::string& path) const {
  return read<math::Point2<int>>(path, "offset").value_or(math::Point2<int>{});
}

math::Dimensions2<int> Skin::dimensions(const std::string& path) const {
  return read<math::Dimensions2<int>>(path, "dimensions").value_or(math::Dimensions2<int>{});
}

Plim::Color Skin::color(const std::string& path) const {
  return read<Plim::Color>(path, "color").value_or(Plim::Color());
}

std::string Skin::path(const std::string& path) const {
  return string(path, "path");
}

// Texts

void Skin::read_texts() {
  // Unlike the values, the texts start from nothing at each reading, so one that was taken out of
  // the file is gone.
  texts_.clear();
  visit_attributes(open_skin_file(files_.texts).roots(), {},
                   [&](const std::string& path, const xml::Attribute& attribute) {
                     texts_[path + "/@" + std::string(attribute.name)] = platform::to_wide(attribute.value);
                   });
}

const std::u16string* Skin::find_text(const std::string& key) const {
  // "menu/quit" is looked up as "menu/quit/@text", while "menu/quit/@hint" stays as it is. The
  // pointer returned leads into texts_ and holds only until read_texts() runs again.
  const auto found = texts_.find(key.find("/@") == key.npos ? key + "/@text" : key);
  return found == texts_.end() ? nullptr : &found->second;
}

bool Skin::text_exist(const std::string& key) const {
  return find_text(key) != nullptr;
}

std::u16string Skin::text(const std::string& key) const {
  if (const std::u16string* const text = find_text(key)) return *text;
  report(files_.texts, "text", key);
  return platform::to_wide(key);
}

std::u16string Skin::formatted_text(const std::string& key, const Replacements& replacements) const {
  const std::u16string pattern = text(key);
  std::u16string result;
  // One pass from left to right: "Hi %name%" with "Ann" for "%name%" gives "Hi Ann". What was put
  // in isn't searched again, so a replacement may itself contain such a mark.
  for (std::u16string_view rest = pattern; !rest.empty();) {
    const auto found = std::ranges::find_if(replacements, [&](const auto& replacement) {
      // An empty mark would fit everywhere and take nothing off the rest, and the loop would never
      // end. When several fit at one place, the first in the list wins, so a longer mark must
      // stand before its own beginning.
      return !replacement.first.empty() && rest.starts_with(replacement.first);
    });
    if (found == replacements.end()) {
      result += rest.front();
      rest.remove_prefix(1);
    } else {
      result += found->second;
      rest.remove_prefix(found->first.size());
    }
  }
  return result;
}

// Fonts and pictures

Plim::FontPtr Skin::font(const std::string& id) const {
  Plim::FontPtr font = find_font(id);
  if (!font) throw_runtime_error("Font resource not found: " + id);
  return font;
}

Skin::ImagePtr Skin::image(const std::string& id) const {
  ImagePtr image = find_image(id);
  if (!image) throw_runtime_error("Image resource not found: " + id);
  return image;
}

Plim::FontPtr Skin::node_font(const std::string& path) const {
  if (Plim::FontPtr font = find_font(path)) return font;
  const std::string id = string(path, "id");
  // A node without an id is left quietly; only an id that leads to no font is reported.
  if (id.empty()) return nullptr;
  Plim::FontPtr font = find_font(id);
  if (!font) report(files_.values, "font that is loaded for", path + "/@id");
  return font;
}

Plim::FontPtr Skin::text_font(const std::string& path) const {
  if (Plim::FontPtr font = node_font(path)) return font;
  report(files_.values, "font for", path);
  return std::make_shared<Plim::SysFont>("SansSerif", 14);
}

Skin::ImagePtr Skin::node_image(const std::string& path) const {
  if (ImagePtr image = find_image(path)) return image;
  const std::string id = string(path, "id");
  const std::string file = string(path, "path");
  if (id.empty() && file.empty()) return nullptr;
  // The id goes before the file. When it finds nothing, the file isn't tried, even if the node
  // names one.
  ImagePtr image = id.empty() ? image_ptr(file) : find_image(id);
  if (!image)
    report(files_.values, "picture that can be loaded for", path + (id.empty() ? "/@path" : "/@id"));
  return image;
}

Skin::ImagePtr Skin::image_ptr(const std::string& file, bool no_cache) const {
  const auto load = [&](const std::string& name) {
    return no_cache ? ImageLib::LoadPicture(name) : resources_.Files().Find(name);
  };
  const std::string name = platform::clean_name(file);
  const std::string folder = platform::clean_name(files_.data_folder);
  // With the cleaned folder "data/" and the language "de", "data/menu/a" is first tried as
  // "data/de/menu/a" and, when that isn't there, under its own name. Case is ignored only in the
  // comparison; the name keeps its own.
  if (!files_.language.empty() && platform::fold_case(name).starts_with(platform::fold_case(folder))) {
    std::string localised = name;
    localised.insert(folder.size(), files_.language + "/");
    if (ImagePtr image = load(localised)) {
      static LogChannel channel("VantelWrapper.PathManager");
      channel.record_at_level(1) << localised << " stands in for " << name;
      return image;
    }
  }
  return load(name);
}

void Skin::load_resources(const std::string& group) {
  if (!resources_.LoadGroup(group)) throw_runtime_error(resources_.ErrorText());
}

// The two skins

namespace {

std::unique_ptr<Skin> app_skin_in_use;
std::unique_ptr<Skin> common_skin_in_use;

Skin& existing(const std::unique_ptr<Skin>& skin) {
  // Covers the time before the creation and after release_skins(): a wrong order of calls ends in
  // an exception instead of a null dereference.
  if (!skin) throw_logic_error("The skin isn't there yet");
  return *skin;
}

}  // namespace

Skin& skin() {
  return existing(app_skin_in_use);
}

Skin& common_skin() {
  return existing(common_skin_in_use);
}

void create_app_skin(Plim::ResourceManager& resources, SkinFiles files) {
  // The new skin is complete before it takes the place of an old one, so when its constructor
  // throws, the old one stays. References to a replaced skin are no longer valid.
  app_skin_in_use = std::make_unique<Skin>(resources, std::move(files));
}

void create_common_skin(Plim::ResourceManager& resources, SkinFiles files) {
  // Must come before the move below, which gives the names away. It reaches only an application
  // skin that exists already, so create_app_skin() has to run first.
  if (app_skin_in_use) app_skin_in_use->set_fallback(files.values);
  common_skin_in_use = std::make_unique<Skin>(resources, std::move(files));
}

void release_skins() {
  app_skin_in_use.reset();
  common_skin_in_use.reset();
}

void follow_skin_files() {
  // Either skin may be absent here, unlike in skin(). The common values are also the fallback of
  // the application's skin, so a change there can make both read again.
  if (app_skin_in_use) app_skin_in_use->follow_files();
  if (common_skin_in_use) common_skin_in_use->follow_files();
}

}  // namespace zarno::vantel
