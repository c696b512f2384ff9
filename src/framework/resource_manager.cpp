/*
 * Turns a manifest into groups of resource descriptions, then loads a chosen group entry by entry
 * into maps by id, which the lookups read. ReadManifest only fills the groups; StartLoading picks
 * one and LoadNext moves a counter through it. Failures end up in one error text, and since
 * LoadNext returns false both on failure and at the end, that text is what tells the two apart.
 */
#include "framework/resource_manager.h"

#include <set>
#include <stdexcept>

#include "framework/image_lib.h"
#include "lib/xml/xml_parser.h"
#include "platform/text.h"

namespace Plim {

namespace {

// Keeps a reference to the element, so it must not outlive it or be used after the parser has read
// on.
class Attributes {
 public:
  explicit Attributes(const ParsedXmlElement& element) : element_(element) {}

  std::string Text(std::string_view name) const {
    const std::string_view value = Find(name);
    // A missing attribute and an empty one look the same here, as Find gives an empty view for
    // both.
    if (value.empty())
      throw std::runtime_error("'" + std::string(element_.value) + "' needs '" + std::string(name) + "'");
    return std::string(value);
  }

  template <class Number>
  Number Value(std::string_view name, Number otherwise, Number least, Number most) const {
    const std::string_view text = Find(name);
    if (text.empty()) return otherwise;
    const std::optional<Number> value = platform::parse_number<Number>(text);
    // Written as a negated "within", so that a NaN, which fails both comparisons, is refused too.
    if (!value || !(*value >= least && *value <= most)) {
      throw std::runtime_error("'" + std::string(name) + "' can't be '" + std::string(text) + "'");
    }
    return *value;
  }

  // Anything but exactly "true" counts as false, without an error.
  bool Flag(std::string_view name) const { return Find(name) == "true"; }

 private:
  std::string_view Find(std::string_view name) const {
    for (const XmlAttribute& attribute : element_.attributes) {
      if (attribute.name == name) return attribute.value;
    }
    return {};
  }

  const ParsedXmlElement& element_;
};

std::variant<ImageResource, FontResource, SoundResource> ReadResource(const ParsedXmlElement& element,
                                                                      const std::string& folder) {
  const Attributes attributes(element);
  if (element.value == "image") {
    return ImageResource{folder + attributes.Text("path"), attributes.Value("rows", 1, 1, 1000),
                         attributes.Value("columns", 1, 1, 1000)};
  }
  if (element.value == "font") {
    return FontResource{attributes.Text("face"),
                        attributes.Value("size", 12, 1, 500),
                        {attributes.Flag("bold"), attributes.Flag("italic"), attributes.Flag("underline")}};
  }
  if (element.value == "sound") {
    return SoundResource{folder + attributes.Text("path"), attributes.Value("volume", 1.0, 0.0, 1.0),
                         attributes.Value("pan", 0.0, -1.0, 1.0)};
  }
  throw std::runtime_error("Unknown resource '" + std::string(element.value) + "'");
}

// Its file, or the face of a font.
std::string SourceOf(const std::variant<ImageResource, FontResource, SoundResource>& resource) {
  if (const auto* font = std::get_if<FontResource>(&resource)) return font->face;
  const auto* image = std::get_if<ImageResource>(&resource);
  return image ? image->path : std::get<SoundResource>(resource).path;
}

// The maps compare with std::less<>, so a string_view is looked up without making a string of it.
template <class Map>
typename Map::mapped_type FindIn(const Map& map, std::string_view id, typename Map::mapped_type otherwise) {
  const auto found = map.find(id);
  return found != map.end() ? found->second : otherwise;
}

}  // namespace

bool ResourceManager::ReadManifest(const std::string& file) {
  error_.clear();
  // Reading may add to the group that is being loaded, so StartLoading has to be called again
  // afterwards.
  loading_ = nullptr;
  XMLParser parser;
  if (!parser.OpenXmlFile(file)) {
    error_ = parser.ErrorMessage();
    return false;
  }
  // Keeps the slash: "data/list.xml" gives "data/". Without a slash, npos + 1 wraps to 0 and the
  // folder is empty.
  const std::string folder = file.substr(0, file.find_last_of("/\\") + 1);
  std::set<std::pair<std::string, std::string>> known;
  Group* group = nullptr;
  ParsedXmlElement element;
  while (parser.ReadElement(element)) {
    if (element.kind != XmlElementKind::start || element.value == "resources") continue;
    try {
      const std::string id = Attributes(element).Text("id");
      // The kind is part of the key, so an image and a font may share an id, but two images may
      // not, even in different groups. Only this file's entries are compared.
      if (!known.emplace(element.value, id).second)
        throw std::runtime_error("'" + id + "' stands there twice");
      if (element.value == "group") {
        // Map nodes stay in place, so the pointer holds while more groups are added. A group known
        // from an earlier manifest is extended.
        group = &groups_[id];
      } else if (group) {
        group->push_back({id, ReadResource(element, folder)});
      } else {
        throw std::runtime_error("'" + id + "' belongs to no group");
      }
    } catch (const std::runtime_error& error) {
      // Entries read before the faulty one stay in their groups.
      error_ =
          error.what() + (" on Line " + std::to_string(parser.CurrentLine())) + " in File '" + file + "'";
      return false;
    }
  }
  // ReadElement ends the loop both at the end of the file and on a parse error; this separates
  // them.
  if (parser.HasFailed()) error_ = parser.ErrorMessage();
  return error_.empty();
}

// Loads nothing yet, only sets the starting point for LoadNext.
int ResourceManager::StartLoading(std::string_view group) {
  error_.clear();
  loaded_count_ = 0;
  const auto found = groups_.find(group);
  loading_ = found != groups_.end() ? &found->second : nullptr;
  if (!loading_) error_ = "There is no resource group '" + std::string(group) + "'";
  return loading_ ? static_cast<int>(loading_->size()) : 0;
}

bool ResourceManager::LoadNext() {
  if (!loading_ || loaded_count_ == static_cast<int>(loading_->size())) return false;
  const Resource& resource = (*loading_)[loaded_count_];
  // The counter stands still on failure, so another call tries the same resource again.
  if (!Load(resource)) {
    error_ = "Resource '" + resource.id + "' can't be loaded: " + SourceOf(resource.what);
    return false;
  }
  ++loaded_count_;
  return true;
}

// With an unknown group LoadNext stops at once and the error from StartLoading remains; an empty
// group succeeds.
bool ResourceManager::LoadGroup(std::string_view group) {
  StartLoading(group);
  while (LoadNext()) {
  }
  return error_.empty();
}

// An id that is already loaded counts as success without looking at its path or settings, so the
// first one loaded under an id stays.
bool ResourceManager::Load(const Resource& resource) {
  const std::string& id = resource.id;
  if (const auto* image = std::get_if<ImageResource>(&resource.what)) {
    if (images_.contains(id)) return true;
    std::shared_ptr<MemoryImage> picture = ImageLib::LoadPicture(image->path);
    if (!picture) return false;
    picture->SetGrid(image->rows, image->columns);
    images_.emplace(id, std::move(picture));
  } else if (const auto* font = std::get_if<FontResource>(&resource.what)) {
    if (!fonts_.contains(id))
      fonts_.emplace(id, std::make_shared<SysFont>(font->face, font->points, font->style));
  } else if (!sounds_.contains(id)) {
    const int sound = load_sound_(std::get<SoundResource>(resource.what));
    if (sound < 0) return false;
    sounds_.emplace(id, sound);
  }
  return true;
}

std::shared_ptr<MemoryImage> ResourceManager::FindImage(std::string_view id) const {
  return FindIn(images_, id, nullptr);
}

FontPtr ResourceManager::FindFont(std::string_view id) const {
  return FindIn(fonts_, id, nullptr);
}

int ResourceManager::FindSound(std::string_view id) const {
  return FindIn(sounds_, id, -1);
}

}  // namespace Plim
