/*
 * Picks a free temporary name beside the target, locks that file and lets the caller fill it;
 * commit flushes it, renames it over the target and flushes the folder. An error in the
 * constructor is kept, and commit then refuses. The destructor unlinks the temporary file unless
 * commit has cleared its name.
 */
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <memory>

#include "platform/files.h"
#include "platform/unfinished.h"

namespace platform {
namespace {

// A link to the file stays a link.
std::string behind_links(const std::string& path) {
  // realpath fails for a file that doesn't exist yet; the name is then used as it stands.
  const std::unique_ptr<char, void (*)(void*)> real(realpath(path.c_str(), nullptr), std::free);
  return real ? real.get() : path;
}

std::string folder_of(const std::string& path) {
  // "a/b.txt" gives "a/". Without a separator, npos + 1 wraps to 0 and the result is empty.
  return path.substr(0, path.rfind('/') + 1);
}

int flush_by_name(const std::string& path) {
  OpenFile file;
  if (file.open(path, Access::read)) file.flush();
  return file.error();
}

bool is_same_file(int descriptor, const std::string& path) {
  struct stat open, named;
  return fstat(descriptor, &open) == 0 && lstat(path.c_str(), &named) == 0 && open.st_dev == named.st_dev &&
         open.st_ino == named.st_ino;
}

}  // namespace

bool FileReplacement::fail(int error) {
  error_ = error;
  return false;
}

FileReplacement::FileReplacement(std::string_view name) : target_(behind_links(resolve(name))) {
  const std::string folder = folder_of(target_);
  if (!folder.empty() && !create_folders(folder)) {
    error_ = errno;
    return;
  }
  // A killed process leaves its unfinished file behind; the next save takes it over. One that another save is
  // writing is locked.
  for (int number = 1; !file_.is_open(); ++number) {
    const std::string path = target_ + (number > 1 ? std::to_string(number) : "") + unfinished_ending;
    file_.descriptor_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_NOFOLLOW | O_CLOEXEC, 0666);
    if (!file_.is_open()) {
      error_ = errno;
      return;
    }
    // Only a lock held by another counts as taken; a file system without locks doesn't stop the
    // save.
    const bool taken = !file_.try_lock() && file_.error() == EWOULDBLOCK;
    // Between opening and locking, another save may have renamed or removed the file, so the name
    // no longer means what is open here. The next number is then tried.
    if (!taken && is_same_file(file_.descriptor_, path)) {
      temporary_ = path;
    } else {
      file_.close();
    }
  }
  struct stat old;
  if (stat(target_.c_str(), &old) == 0) fchmod(file_.descriptor_, old.st_mode & 0777);
  // Cut only now that the lock is held; O_TRUNC at the opening would wipe what another save is
  // writing.
  file_.truncate(0);
  error_ = file_.error();
}

FileReplacement::~FileReplacement() {
  if (!temporary_.empty()) unlink(temporary_.c_str());
}

bool FileReplacement::commit() {
  if (temporary_.empty() || error_) return fail(error_ ? error_ : EINVAL);
  if (file_.lost_) return fail(file_.lost_);
  if (file_.is_open() && !file_.flush()) return fail(file_.error());
  // Others may have written the file by its name.
  if (const int error = flush_by_name(temporary_)) return fail(error);
  if (rename(temporary_.c_str(), target_.c_str()) != 0) return fail(errno);
  temporary_.clear();
  file_.close();
  const std::string folder = folder_of(target_);
  // Flushing the folder makes the rename itself last. A failure no longer counts, as the new file
  // is already in place.
  const int descriptor = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (descriptor >= 0) {
    fsync(descriptor);
    ::close(descriptor);
  }
  return true;
}

bool replace_file(std::string_view name, std::string_view content) {
  FileReplacement replacement(name);
  // The result can be ignored, because a failed write stays noted in the file and commit checks
  // for it.
  replacement.file().write(content.data(), content.size());
  return replacement.commit();
}

}  // namespace platform
