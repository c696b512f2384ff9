#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "framework/memory_image.h"
#include "framework/shared_images.h"
#include "framework/sys_font.h"

namespace Plim {

struct ImageResource {
  std::string path;
  int rows = 1;
  int columns = 1;
};

struct FontResource {
  std::string face;
  int points = 0;
  FontStyle style;
};

struct SoundResource {
  std::string path;
  double volume = 1;  // 0 to 1
  double pan = 0;     // -1 left to 1 right
};

// The pictures, fonts and sounds that the manifest lists in groups. A group is loaded one resource a call, so
// that a screen can show how far it is. Belongs to the main thread, but for the pictures by file.
class ResourceManager {
 public:
  // Gives a sound's number, or a negative one when it can't be loaded.
  using SoundLoader = std::function<int(const SoundResource&)>;

  explicit ResourceManager(SoundLoader load_sound) : load_sound_(std::move(load_sound)) {}

  // Adds the groups of a manifest. False when it is damaged; ErrorText then tells where.
  bool ReadManifest(const std::string& file);

  // Gives the number of resources in the group; 0 with an ErrorText when there is no such group.
  int StartLoading(std::string_view group);
  // False when one can't be loaded, which ErrorText names, and at the end of the group, where that is empty.
  bool LoadNext();
  int LoadedCount() const { return loaded_count_; }
  // The whole group at once. What is loaded already stays as it is.
  bool LoadGroup(std::string_view group);
  const std::string& ErrorText() const { return error_; }

  // None, or a negative number, when no loaded resource has this id.
  std::shared_ptr<MemoryImage> FindImage(std::string_view id) const;
  FontPtr FindFont(std::string_view id) const;
  // Pictures that no manifest lists.
  SharedImages& Files() { return files_; }
  int FindSound(std::string_view id) const;

 private:
  struct Resource {
    std::string id;
    std::variant<ImageResource, FontResource, SoundResource> what;
  };
  using Group = std::vector<Resource>;

  bool Load(const Resource& resource);

  SoundLoader load_sound_;
  SharedImages files_;
  std::map<std::string, Group, std::less<>> groups_;
  const Group* loading_ = nullptr;
  int loaded_count_ = 0;
  std::string error_;
  std::map<std::string, std::shared_ptr<MemoryImage>, std::less<>> images_;
  std::map<std::string, FontPtr, std::less<>> fonts_;
  std::map<std::string, int, std::less<>> sounds_;
};

}  // namespace Plim
