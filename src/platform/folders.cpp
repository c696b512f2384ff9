/*
 * Reports on files, lists folders by pattern, and creates and deletes folder trees. Names from
 * callers go through resolve first, so the system calls get the spelling on the disk. Listing
 * folds the names and the pattern alike before it compares them. Deletion descends by folder
 * descriptors and opens no links, which keeps it inside the tree it was given.
 */
#include <dirent.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <memory>

#include "platform/files.h"
#include "platform/text.h"
#include "platform/unfinished.h"

namespace platform {
namespace {

using Scan = std::unique_ptr<DIR, int (*)(DIR*)>;

bool is_dots(std::string_view name) {
  return name == "." || name == "..";
}

// On a mismatch the last '*' takes one character more and matching resumes behind it; earlier
// stars need no second try. "abcbd" against "a*bd": the star takes nothing, b fits, c fails
// against d; the star then takes "b", then "bc", and "bd" fits.
bool matches(std::u16string_view name, std::u16string_view pattern) {
  std::size_t n = 0, p = 0;
  std::size_t star = pattern.npos, behind_star = 0;
  while (n < name.size()) {
    if (p < pattern.size() && pattern[p] == u'*') {
      star = p++;
      behind_star = n;
    } else if (p < pattern.size() && (pattern[p] == u'?' || pattern[p] == name[n])) {
      ++p, ++n;
    } else if (star != pattern.npos) {
      p = star + 1;
      n = ++behind_star;
    } else {
      return false;
    }
  }
  // The name is used up, so what is left of the pattern may only be stars.
  return pattern.find_first_not_of(u'*', p) == pattern.npos;
}

bool matches_with_bare_name(std::u16string_view name, std::u16string_view pattern) {
  if (matches(name, pattern)) return true;
  // For "x.*" the last two characters go and "x" is compared; "*.*" becomes "*", which lets every
  // name without a dot through.
  return pattern.ends_with(u".*") && name.find(u'.') == name.npos &&
         matches(name, pattern.substr(0, pattern.size() - 2));
}

FileStatus status_from(const struct stat& status) {
  const bool is_read_only = (status.st_mode & (S_IWUSR | S_IWGRP | S_IWOTH)) == 0;
  return {S_ISDIR(status.st_mode), static_cast<std::uint64_t>(status.st_size), status.st_mtim.tv_sec,
          is_read_only};
}

// Deletes what the folder behind the descriptor holds, and closes the descriptor.
bool empty_folder(int descriptor) {
  // From here the scan owns the descriptor and closes it; only when fdopendir fails must that be
  // done by hand.
  const Scan scan(fdopendir(descriptor), closedir);
  if (!scan) {
    close(descriptor);
    return false;
  }
  bool done = true;
  while (const dirent* entry = readdir(scan.get())) {
    if (is_dots(entry->d_name)) continue;
    // Fails for links and plain files, which are then unlinked as entries. A folder that can't be
    // opened takes that way too, where unlinkat refuses it and the result turns false.
    const int below = openat(descriptor, entry->d_name, O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    if (below >= 0) done &= empty_folder(below);
    done &= unlinkat(descriptor, entry->d_name, below >= 0 ? AT_REMOVEDIR : 0) == 0;
  }
  return done;
}

}  // namespace

std::optional<FileStatus> file_status(std::string_view name) {
  struct stat status;
  if (stat(resolve(name).c_str(), &status) != 0) return std::nullopt;
  return status_from(status);
}

bool exists(std::string_view name) {
  return file_status(name).has_value();
}

bool is_folder(std::string_view name) {
  const auto status = file_status(name);
  return status && status->is_folder;
}

std::vector<FolderEntry> list_folder(std::string_view folder, std::string_view pattern) {
  std::vector<FolderEntry> entries;
  const std::string path = folder.empty() ? "." : resolve(folder);
  const Scan scan(opendir(path.c_str()), closedir);
  if (!scan) return entries;
  const std::u16string wanted = to_wide(fold_case(pattern));
  while (const dirent* entry = readdir(scan.get())) {
    const std::string_view name = entry->d_name;
    struct stat status;
    if (is_dots(name) || name.ends_with(unfinished_ending)) continue;
    if (!matches_with_bare_name(to_wide(fold_case(name)), wanted)) continue;
    // Follows links, so a link without a target is left out, as is an entry that has gone since it
    // was read.
    if (fstatat(dirfd(scan.get()), entry->d_name, &status, 0) != 0) continue;
    entries.push_back({entry->d_name, status_from(status)});
  }
  std::sort(entries.begin(), entries.end(), [](const FolderEntry& a, const FolderEntry& b) {
    // Names that differ in case alone are ordered by their exact spelling, so the order doesn't
    // depend on the disk.
    const int order = fold_case(a.name).compare(fold_case(b.name));
    return order != 0 ? order < 0 : a.name < b.name;
  });
  return entries;
}

bool create_folders(std::string_view folder) {
  const std::string path = resolve(folder);
  // The search starts at 1 to pass over a leading separator. "a/b/c" makes "a", then "a/b"; then
  // end is npos and substr gives the whole path.
  for (std::size_t end = path.find('/', 1); !path.empty(); end = path.find('/', end + 1)) {
    const std::string part = path.substr(0, end);
    if (mkdir(part.c_str(), 0777) != 0) {
      // Kept because stat may overwrite it. When mkdir fails, a folder that is already there still
      // counts as success.
      const int error = errno;
      struct stat status;
      const bool is_there = stat(part.c_str(), &status) == 0;
      if (!is_there || !S_ISDIR(status.st_mode)) {
        errno = is_there ? ENOTDIR : error;
        return false;
      }
    }
    if (end >= path.size() - 1) return true;
  }
  return false;
}

bool delete_folder_tree(std::string_view folder) {
  std::string path = resolve(folder);
  // With a separator at its end, a link would be followed in spite of O_NOFOLLOW.
  if (path.ends_with('/')) path.pop_back();
  if (path.empty() || is_dots(std::string_view(path).substr(path.rfind('/') + 1))) return false;
  const int descriptor = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
  if (descriptor >= 0) {
    const bool emptied = empty_folder(descriptor);
    return rmdir(path.c_str()) == 0 && emptied;
  }
  // A link to a folder comes here, and only the link itself is removed.
  struct stat status;
  return lstat(path.c_str(), &status) == 0 && S_ISLNK(status.st_mode) && unlink(path.c_str()) == 0;
}

}  // namespace platform
