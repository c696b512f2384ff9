#include "logic/objs_data/image_source.h"

#include "framework/image_lib.h"

namespace zarno::game::logic {

Plim::SharedImageRef ImageFiles::image_ptr(const std::string& path, bool no_cache) {
  if (no_cache) return ImageLib::LoadPicture(path);
  const std::lock_guard lock(mutex_);
  const auto [entry, is_new] = images_.try_emplace(path);
  if (is_new) entry->second = ImageLib::LoadPicture(path);
  return entry->second;
}

}  // namespace zarno::game::logic
