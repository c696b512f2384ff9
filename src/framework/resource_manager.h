#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/font.h"
#include "framework/memory_image.h"

namespace Plim {

struct SoundResource {
  std::string path;
  double volume = 1;  // 0 to 1
  double pan = 0;     // -1 left to 1 right
};

// The pictures, fonts and sounds that the manifest lists in groups. A group is loaded one resource a call, so
// that a screen can show how far it is.
class ResourceManager {
 public:
  // Gives a sound's number, or a negative one when it can't be loaded.
  using SoundLoader = std::function<int(const SoundResource&)>;

  explicit ResourceManager(SoundLoader load_sound);
  ~ResourceManager();

  // False when the manifest can't be read; ErrorText then tells where.
  bool ReadManifest(const std::string& file);

  // The number of resources in the group.
  int StartLoading(std::string_view group);
  // False when the group has none left or one can't be loaded; ErrorText then tells which, and is empty at
  // the end of the group.
  bool LoadNext();
  int LoadedCount() const { return loaded_count_; }
  // The whole group at once; true at once when it is loaded already.
  bool LoadGroup(std::string_view group);
  bool IsLoaded(std::string_view group) const;
  const std::string& ErrorText() const { return error_; }

  // None (a negative number for a sound) when no loaded resource has this id.
  std::shared_ptr<MemoryImage> FindImage(std::string_view id) const;
  FontPtr FindFont(std::string_view id) const;
  int FindSound(std::string_view id) const;

 private:
  struct Group;

  SoundLoader load_sound_;
  std::map<std::string, Group, std::less<>> groups_;
  Group* loading_ = nullptr;
  int loaded_count_ = 0;
  std::string error_;
  std::map<std::string, std::shared_ptr<MemoryImage>, std::less<>> images_;
  std::map<std::string, FontPtr, std::less<>> fonts_;
  std::map<std::string, int, std::less<>> sounds_;
};

}  // namespace Plim
