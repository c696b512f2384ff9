/*
 * Hands out pictures through one shared future for each pair of name and variant. Whoever asks
 * first loads the picture, while later callers wait on the future, not on the mutex.
 */
#include "framework/shared_images.h"

#include <chrono>

#include "framework/image_lib.h"

namespace Plim {

namespace {

std::string UpperCase(std::string text) {
  for (char& letter : text) {
    if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
  }
  return text;
}

}  // namespace

SharedImageRef SharedImages::Find(const std::string& name, const std::string& variant, bool* created) {
  std::promise<SharedImageRef> promise;
  std::shared_future<SharedImageRef> picture;
  bool is_new = false;
  {
    const std::lock_guard lock(mutex_);
    // A new key gets a future without state, so valid() tells whether somebody has already taken
    // on the loading.
    std::shared_future<SharedImageRef>& entry = pictures_[{UpperCase(name), UpperCase(variant)}];
    is_new = !entry.valid();
    if (is_new) entry = promise.get_future();
    // A copy, since the entry may be erased once the lock is gone.
    picture = entry;
  }
  if (created) *created = is_new;
  if (is_new) {
    // Outside the lock, so that only those wait who want this picture.
    promise.set_value(name.starts_with('!') ? std::make_shared<MemoryImage>() : ImageLib::LoadPicture(name));
  }
  return picture.get();
}

void SharedImages::PurgeStale() {
  const std::lock_guard lock(mutex_);
  std::erase_if(pictures_, [](const auto& entry) {
    const std::shared_future<SharedImageRef>& picture = entry.second;
    const bool is_loaded = picture.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    // One reference is the future's own. A failed load holds null with a count of 0, so it goes
    // too and the next Find tries again.
    return is_loaded && picture.get().use_count() <= 1;
  });
}

void SharedImages::Clear() {
  const std::lock_guard lock(mutex_);
  pictures_.clear();
}

}  // namespace Plim
