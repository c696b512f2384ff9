/*
 * Reads, copies, moves and deletes whole files. Moving and setting aside go through rename_new,
 * which gives way to whatever already has the name; a move to another file system falls back to
 * copy_file, which writes under a temporary name first and gives the copy its real name at the
 * end.
 */
#include <fcntl.h>
#include <stdio.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "platform/files.h"

namespace platform {
namespace {

// Never replaces what stands at `to`; error number, 0 when done.
int rename_new(const std::string& from, const std::string& to) {
  if (renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0) return 0;
  // These two say that the flag isn't supported here; another error is final.
  if (errno != EINVAL && errno != ENOSYS) return errno;
  // The file system can't promise it: the look and the renaming are two steps there.
  struct stat status;
  if (lstat(to.c_str(), &status) == 0) return EEXIST;
  return rename(from.c_str(), to.c_str()) == 0 ? 0 : errno;
}

bool copy_content(OpenFile& from, OpenFile& to) {
  std::string block(1 << 16, '\0');
  while (const std::size_t count = from.read(block.data(), block.size())) {
    if (to.write(block.data(), count) != count) return false;
  }
  return from.error() == 0;
}

}  // namespace

std::optional<std::string> read_file(std::string_view name) {
  OpenFile file;
  if (!file.open(name, Access::read)) return std::nullopt;
  std::string content;
  std::size_t done = 0;
  // One byte more than the size, so that the first read falls short and ends the loop: a file of
  // 100 bytes is asked for 101. One that has grown meanwhile is read on in steps of at least 4096
  // bytes that double the content.
  std::size_t step = static_cast<std::size_t>(std::max<std::int64_t>(file.size(), 0)) + 1;
  while (true) {
    content.resize(done + step);
    const std::size_t count = file.read(content.data() + done, step);
    done += count;
    if (file.error()) return std::nullopt;
    if (count < step) break;
    step = std::max<std::size_t>(done, 4096);
  }
  content.resize(done);
  return content;
}

std::string set_aside(std::string_view name) {
  const std::string from = resolve(name);
  const std::string bad = from + ".bad";
  std::string to = bad;
  int error = rename_new(from, to);
  // A taken name is counted up: x.bad, x.bad2, x.bad3.
  for (int number = 2; error == EEXIST; ++number) {
    to = bad + std::to_string(number);
    error = rename_new(from, to);
  }
  return error ? "" : to;
}

bool delete_file(std::string_view name) {
  return unlink(resolve(name).c_str()) == 0;
}

bool move_file(std::string_view from, std::string_view to) {
  const std::string source = resolve(from), target = resolve(to);
  const std::size_t folder_end = target.rfind('/');
  if (folder_end != target.npos && exists(source)) create_folders(target.substr(0, folder_end + 1));
  const int error = rename_new(source, target);
  // The source goes only once its copy has succeeded.
  if (error == EXDEV) return copy_file(source, to, false) && unlink(source.c_str()) == 0;
  return error == 0;
}

bool copy_file(std::string_view from, std::string_view to, bool overwrite) {
  OpenFile source;
  if (!source.open(from, Access::read) || (!overwrite && exists(to))) return false;
  FileReplacement copy(to);
  if (!copy_content(source, copy.file())) return false;
  if (overwrite) return copy.commit();
  // A file that came to `to` since the look above stays, and the copy fails.
  return copy.file().flush() && rename_new(copy.temporary_name(), resolve(to)) == 0;
}

}  // namespace platform
