/*
 * Finds a folder's names that equal a given one under case folding, through an index from folded
 * to true names. Indexes are kept by device and inode and used while the folder's change time
 * stays the same. They are shared as pointers to const, so a reader keeps its own even when
 * another thread replaces it.
 */
#include "platform/folder_names.h"

#include <dirent.h>
#include <sys/stat.h>

#include <algorithm>
#include <ctime>
#include <map>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <utility>

#include "platform/text.h"

namespace platform {
namespace {

struct FolderNames {
  timespec changed{};
  std::unordered_map<std::string, std::vector<std::string>> by_folded_name;
};

std::shared_ptr<const FolderNames> scan(const char* path, const timespec& changed) {
  auto names = std::make_shared<FolderNames>();
  // This time was read before the scan, so a change during the scan gives the folder a later one
  // and the index counts as outdated.
  names->changed = changed;
  const std::unique_ptr<DIR, int (*)(DIR*)> folder(opendir(path), closedir);
  while (const dirent* entry = folder ? readdir(folder.get()) : nullptr) {
    names->by_folded_name[fold_case(entry->d_name)].push_back(entry->d_name);
  }
  for (auto& [folded, group] : names->by_folded_name) std::sort(group.begin(), group.end());
  return names;
}

std::shared_ptr<const FolderNames> names_in(const char* path) {
  static std::mutex guard;
  static std::map<std::pair<dev_t, ino_t>, std::shared_ptr<const FolderNames>> known;

  struct stat status;
  if (stat(path, &status) != 0 || !S_ISDIR(status.st_mode)) return nullptr;
  const std::pair folder(status.st_dev, status.st_ino);
  {
    const std::lock_guard lock(guard);
    const auto found = known.find(folder);
    if (found != known.end() && found->second->changed.tv_sec == status.st_ctim.tv_sec &&
        found->second->changed.tv_nsec == status.st_ctim.tv_nsec) {
      return found->second;
    }
  }
  const std::time_t now = std::time(nullptr);
  // Scanned without the lock, so that a slow folder doesn't hold up other threads; two may scan
  // the same one, and the last to store wins.
  auto names = scan(path, status.st_ctim);
  // A folder's time has coarse steps: one that changed just now may change again without showing it.
  constexpr std::time_t coarsest_step = 2;
  // For a change at second 100 the index is kept from second 103 on; before that it serves this
  // call alone.
  if (now - status.st_ctim.tv_sec > coarsest_step) {
    const std::lock_guard lock(guard);
    known[folder] = names;
  }
  return names;
}

}  // namespace

std::vector<std::string> spellings(const std::string& folder, const std::string& name) {
  const auto names = names_in(folder.empty() ? "." : folder.c_str());
  if (!names) return {};
  const auto found = names->by_folded_name.find(fold_case(name));
  return found == names->by_folded_name.end() ? std::vector<std::string>{} : found->second;
}

}  // namespace platform
