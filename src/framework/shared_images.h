#pragma once

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

#include "framework/memory_image.h"

namespace Plim {

using SharedImageRef = std::shared_ptr<MemoryImage>;

// Pictures that several owners use under one name. Each is loaded once and lives as long as somebody holds
// it. Safe to use from several threads.
class SharedImages {
 public:
  // `variant` tells pictures of the same file apart that are changed in different ways after loading; letter
  // case doesn't matter in either. A name that starts with '!' gives an empty picture to draw into. None when
  // the file gives no picture. `created` tells whether this call made it.
  SharedImageRef Find(const std::string& name, const std::string& variant = {}, bool* created = nullptr);

  // Drops the pictures that nobody holds any more; called after every update.
  void PurgeStale();
  // Whoever asks from now on gets what the files hold now.
  void Clear();

 private:
  std::mutex mutex_;
  std::map<std::pair<std::string, std::string>, std::shared_future<SharedImageRef>> pictures_;
};

}  // namespace Plim
