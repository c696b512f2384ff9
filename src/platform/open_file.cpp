/*
 * Wraps a file descriptor that is closed with its object and handed on by moving. The calls report
 * their own failure in error_, while lost_ keeps the first failure of a write, flush or close
 * until the next open. So flush and close still fail when an earlier write lost data, even if the
 * caller overlooked it.
 */
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "platform/files.h"

namespace platform {
namespace {

// write and read_write keep what the file holds, create empties it, and create_new fails when the
// name is taken.
int open_flags(Access access) {
  switch (access) {
    case Access::read:
      return O_RDONLY;
    case Access::write:
      return O_WRONLY | O_CREAT;
    case Access::read_write:
      return O_RDWR | O_CREAT;
    case Access::create:
      return O_RDWR | O_CREAT | O_TRUNC;
    case Access::create_new:
      return O_RDWR | O_CREAT | O_EXCL;
  }
  return O_RDONLY;
}

}  // namespace

OpenFile::~OpenFile() {
  close();
}

OpenFile::OpenFile(OpenFile&& other) noexcept
    : descriptor_(std::exchange(other.descriptor_, -1)), error_(other.error_), lost_(other.lost_) {}

// The file held so far is closed first, or its descriptor would leak. Moving to itself must not do
// that, hence the test.
OpenFile& OpenFile::operator=(OpenFile&& other) noexcept {
  if (this != &other) {
    close();
    descriptor_ = std::exchange(other.descriptor_, -1);
    error_ = other.error_;
    lost_ = other.lost_;
  }
  return *this;
}

bool OpenFile::fail(int error) {
  error_ = error;
  return false;
}

bool OpenFile::open(std::string_view name, Access access) {
  // The file already open stays open, and its lost_ is kept.
  if (is_open()) return fail(EBUSY);
  error_ = lost_ = 0;
  // O_CLOEXEC keeps programs started later from inheriting the descriptor. The umask takes its
  // bits from 0666.
  descriptor_ = ::open(resolve(name).c_str(), open_flags(access) | O_CLOEXEC, 0666);
  if (descriptor_ < 0) return fail(errno);
  struct stat status;
  // Linux lets a folder be opened for reading, so the kind is checked afterwards. close comes
  // before fail because it sets error_ itself.
  if (fstat(descriptor_, &status) == 0 && S_ISDIR(status.st_mode)) {
    close();
    return fail(EISDIR);
  }
  return true;
}

bool OpenFile::close() {
  if (!is_open()) return fail(EBADF);
  // Linux frees the descriptor even when the call is interrupted.
  if (::close(std::exchange(descriptor_, -1)) != 0 && errno != EINTR && !lost_) lost_ = errno;
  // After a write that failed with ENOSPC, a close that goes well still returns false with ENOSPC.
  error_ = lost_;
  return lost_ == 0;
}

// The kernel may deliver less than asked, so this goes on until the count, the end or an error is
// reached. A short result with error_ 0 means the end of the file.
std::size_t OpenFile::read(void* data, std::size_t count) {
  error_ = 0;
  std::size_t done = 0;
  while (done < count) {
    const ssize_t part = ::read(descriptor_, static_cast<char*>(data) + done, count - done);
    if (part == 0) break;
    if (part > 0) {
      done += static_cast<std::size_t>(part);
    } else if (errno != EINTR) {
      error_ = errno;
      break;
    }
  }
  return done;
}

// Returns how much was written, even after an error. Interrupted calls are repeated and don't
// count as lost data.
std::size_t OpenFile::write(const void* data, std::size_t count) {
  error_ = 0;
  std::size_t done = 0;
  while (done < count) {
    const ssize_t part = ::write(descriptor_, static_cast<const char*>(data) + done, count - done);
    if (part >= 0) {
      done += static_cast<std::size_t>(part);
    } else if (errno != EINTR) {
      error_ = errno;
      if (!lost_) lost_ = error_;
      break;
    }
  }
  return done;
}

// Counts from the start of the file; -1 with error_ set when it fails, for instance on a pipe.
std::int64_t OpenFile::seek(std::int64_t position) {
  const off_t reached = lseek(descriptor_, position, SEEK_SET);
  error_ = reached < 0 ? errno : 0;
  return reached;
}

std::int64_t OpenFile::tell() {
  const off_t position = lseek(descriptor_, 0, SEEK_CUR);
  error_ = position < 0 ? errno : 0;
  return position;
}

std::int64_t OpenFile::size() {
  struct stat status;
  error_ = fstat(descriptor_, &status) != 0 ? errno : 0;
  return error_ ? -1 : status.st_size;
}

bool OpenFile::truncate(std::int64_t size) {
  error_ = ftruncate(descriptor_, size) != 0 ? errno : 0;
  return error_ == 0;
}

bool OpenFile::flush() {
  if (!is_open()) return fail(EBADF);
  // Pipes and the like have no disk to wait for.
  if (fsync(descriptor_) != 0 && errno != EINVAL && errno != EROFS && !lost_) lost_ = errno;
  error_ = lost_;
  return lost_ == 0;
}

// Doesn't wait: when the lock is held through another opening of the file, this fails with
// EWOULDBLOCK. Closing the file gives the lock back.
bool OpenFile::try_lock() {
  error_ = flock(descriptor_, LOCK_EX | LOCK_NB) != 0 ? errno : 0;
  return error_ == 0;
}

}  // namespace platform
