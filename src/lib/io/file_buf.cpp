/*
 * Moves bytes between a file and one buffered stretch of it. A FileBuf is reading while the get
 * area is set, writing while the put area is set, and idle otherwise. underflow() and overflow()
 * start the first two, and both go through settle(), which writes what waits and returns to idle.
 * A position is start_ plus an offset while active, and idle_position_ while idle. ArcBuf has its
 * whole content in memory and only moves a pointer in it.
 */
#include "lib/io/file_buf.h"

#include <algorithm>
#include <exception>

#include "lib/log.h"
#include "lib/pak.h"

namespace zarno::io {

namespace {

using platform::Access;
using std::ios;

constexpr std::size_t capacity = 16384;

LogChannel& errors() {
  static LogChannel channel("zarno.io", LogLevel::error);
  return channel;
}
LogChannel& warnings() {
  static LogChannel channel("zarno.io", LogLevel::warning);
  return channel;
}
LogChannel& traces() {
  static LogChannel channel("zarno.io", LogLevel::info);
  return channel;
}

// Expects `ate` and `binary` to be stripped already. `out | trunc` isn't here because open()
// handles it with a replacement; `in | app` gives nothing and is refused.
std::optional<Access> access_for(ios::openmode mode) {
  if (mode == ios::in) return Access::read;
  if (mode == ios::out || mode == (ios::out | ios::app)) return Access::write;
  if (mode == (ios::in | ios::out)) return Access::read_write;
  if (mode == (ios::in | ios::out | ios::trunc)) return Access::create;
  return std::nullopt;
}

}  // namespace

// Counts exceptions instead of asking whether there is one: a buffer opened during unwinding
// starts at 1, and 1 > 1 is false, so it still closes normally. When a new exception is passing,
// the replacement goes without a commit.
FileBuf::~FileBuf() {
  const bool unfinished = replacement_ && std::uncaught_exceptions() > exceptions_at_open_;
  if (!unfinished) close();
}

bool FileBuf::open(const std::string& name, ios::openmode mode) {
  if (is_open()) return false;
  const auto use = mode & ~(ios::ate | ios::binary);
  const bool replaces = use == (ios::out | ios::trunc);
  const auto access = access_for(use);
  if (!replaces && !access) return false;

  name_ = name;
  error_ = {};
  auto* file = replaces ? &replacement_.emplace(name).file() : &plain_file_;
  if (!replaces) file->open(name, *access);
  // The error is copied before discard() destroys the replacement that `file` may point into;
  // discard() leaves name_ and error_ for the caller.
  if (const int error = replaces ? replacement_->error() : file->error(); error || !file->is_open()) {
    error_ = SystemErrorInfo(error);
    discard();
    const auto record = use & ios::in ? warnings().record_at_level(1) : errors().record();
    record << "'" << name << "' open failed: " << error_.text;
    return false;
  }
  traces().record_at_level(5) << "'" << name << "' file opened.";
  file_ = file;
  mode_ = mode;
  exceptions_at_open_ = std::uncaught_exceptions();
  if (is_text()) read_text();
  if (mode & ios::ate) idle_position_ = end();
  return true;
}

bool FileBuf::close() {
  if (!is_open()) return false;
  bool kept = settle() && !write_failed_;
  if (kept) {
    kept = replacement_ ? replacement_->commit() : plain_file_.close();
    if (!kept) fail("writing failed: ", replacement_ ? replacement_->error() : plain_file_.error());
  }
  discard();
  return kept;
}

void FileBuf::discard() {
  replacement_.reset();
  plain_file_ = {};
  file_ = nullptr;
  mode_ = {};
  write_failed_ = false;
  buffer_.clear();
  start_ = idle_position_ = 0;
  filled_ = 0;
  setg(nullptr, nullptr, nullptr);
  setp(nullptr, nullptr);
}

void FileBuf::fail(const char* what, int error) {
  error_ = SystemErrorInfo(error);
  errors().record() << what << error_.text;
}

// Text files are small: the whole one becomes the buffer, so positions count what the reader sees.
void FileBuf::read_text() {
  std::size_t count = 0;
  do {
    buffer_.resize(filled_ + capacity);
    count = file_->read(buffer_.data() + filled_, capacity);
    filled_ += count;
  } while (count == capacity);
  if (file_->error()) fail("reading failed: ", file_->error());
  buffer_.resize(filled_);
  constexpr char end_of_text = 26;
  buffer_.erase(std::find(buffer_.begin(), buffer_.end(), end_of_text), buffer_.end());
  // Packs the text in place: "a\r\nb" goes from 4 bytes to 3, while a '\r' without a '\n' after it
  // stays.
  std::size_t kept = 0;
  for (std::size_t i = 0; i < buffer_.size(); ++i)
    if (buffer_[i] != '\r' || i + 1 == buffer_.size() || buffer_[i + 1] != '\n') buffer_[kept++] = buffer_[i];
  buffer_.resize(filled_ = kept);
}

std::int64_t FileBuf::position() const {
  if (pptr()) return start_ + (pptr() - pbase());
  if (gptr()) return start_ + (gptr() - eback());
  return idle_position_;
}

std::int64_t FileBuf::end() {
  if (is_text()) return static_cast<std::int64_t>(filled_);
  // After a move back, filled_ still marks the furthest byte written: with start_ 0, filled_ 100
  // and the position at 40, the end is at least 100.
  return std::max(file_->size(), pptr() ? std::max<std::int64_t>(position(), start_ + filled_) : 0);
}

// Writes what waits and stands between reading and writing. What was read stays in the buffer.
bool FileBuf::settle() {
  const bool writing = pptr() != nullptr;
  // Must come before the areas are cleared, since position() reads them.
  idle_position_ = position();
  setg(nullptr, nullptr, nullptr);
  setp(nullptr, nullptr);
  if (!writing) return true;
  // With 100 bytes written, then a move back to 40 and 10 more, the position is 50 but all 100
  // must go out.
  const auto waiting = std::max(filled_, static_cast<std::size_t>(idle_position_ - start_));
  filled_ = 0;
  return write_out(waiting);
}

bool FileBuf::write_out(std::size_t count) {
  if (mode_ & ios::app) {
    // Others may have added to the file since.
    const std::int64_t grown = file_->size() - start_;
    // A stretch begun at 500 in a file that is now 620 long moves by 120, and so does the
    // position.
    start_ += grown;
    idle_position_ += grown;
  }
  if (file_->seek(start_) == start_ && file_->write(buffer_.data(), count) == count) return true;
  // Stays set until discard(): can() refuses further use and close() won't commit.
  write_failed_ = true;
  fail("writing failed: ", file_->error());
  return false;
}

FileBuf::int_type FileBuf::underflow() {
  if (gptr() < egptr()) return traits_type::to_int_type(*gptr());
  if (!can(ios::in) || !settle()) return traits_type::eof();
  // After a move within the last stretch read, its bytes serve again. Once it is read to its end,
  // the position is start_ + filled_, just outside, and the next stretch is fetched.
  const auto in_buffer = [&] {
    return idle_position_ >= start_ && idle_position_ < start_ + static_cast<std::int64_t>(filled_);
  };
  if (!in_buffer() && !is_text()) {
    buffer_.resize(capacity);
    start_ = file_->seek(idle_position_);
    // A failed seek gives a negative start_ and no bytes, so the check below ends in eof.
    filled_ = start_ < 0 ? 0 : file_->read(buffer_.data(), capacity);
    if (file_->error()) fail("reading failed: ", file_->error());
  }
  if (!in_buffer()) return traits_type::eof();
  setg(buffer_.data(), buffer_.data() + (idle_position_ - start_), buffer_.data() + filled_);
  return traits_type::to_int_type(*gptr());
}

// Runs when the put area is full or missing. Unless appending, writing after reading goes on at
// the reader's position, not at the end of the stretch that was read.
FileBuf::int_type FileBuf::overflow(int_type character) {
  if (!can(ios::out) || !settle()) return traits_type::eof();
  buffer_.resize(capacity);
  start_ = mode_ & ios::app ? file_->size() : idle_position_;
  filled_ = 0;
  setp(buffer_.data(), buffer_.data() + buffer_.size());
  if (!traits_type::eq_int_type(character, traits_type::eof())) sputc(traits_type::to_char_type(character));
  return traits_type::not_eof(character);
}

int FileBuf::sync() {
  return is_open() && settle() && !write_failed_ ? 0 : -1;
}

std::streamsize FileBuf::showmanyc() {
  return can(ios::in) ? std::max<std::streamsize>(end() - position(), 0) : -1;
}

FileBuf::pos_type FileBuf::seekoff(off_type offset, ios::seekdir origin, ios::openmode which) {
  if (!is_open()) return -1;
  if (origin == ios::cur && offset == 0) return position();
  const auto base = origin == ios::beg ? 0 : origin == ios::cur ? position() : end();
  return seekpos(base + offset, which);
}

FileBuf::pos_type FileBuf::seekpos(pos_type target, ios::openmode) {
  if (!is_open() || target < 0) return -1;
  if (pptr()) {
    // Remembers the furthest byte before the pointer moves back, so that OStream can fill in a
    // length and return without losing what follows.
    filled_ = std::max(filled_, static_cast<std::size_t>(pptr() - pbase()));
    if (target >= start_ && target <= start_ + static_cast<std::int64_t>(filled_)) {
      setp(pbase(), epptr());
      pbump(static_cast<int>(target - start_));
      return target;
    }
  }
  if (!settle()) return -1;
  idle_position_ = target;
  return target;
}

bool ArcBuf::open(const std::string& name, ios::openmode) {
  name_ = name;
  error_ = {};
  std::optional<std::string> content = Plim::ReadPakFile(name);
  if (!content) {
    error_ = ErrorInfo{"The file can't be read", {}};
    warnings().record_at_level(1) << "'" << name << "' open failed.";
    return false;
  }
  content_ = std::move(*content);
  // The pointers lead into content_, so they are set after the move. The end of this area is the
  // end of the file.
  setg(content_.data(), content_.data(), content_.data() + content_.size());
  return true;
}

ArcBuf::pos_type ArcBuf::seekoff(off_type offset, ios::seekdir origin, ios::openmode which) {
  const char* const base = origin == ios::beg ? eback() : origin == ios::cur ? gptr() : egptr();
  return seekpos(base - eback() + offset, which);
}

ArcBuf::pos_type ArcBuf::seekpos(pos_type position, ios::openmode) {
  if (position < 0 || position > egptr() - eback()) return -1;
  setg(eback(), eback() + position, egptr());
  return position;
}

}  // namespace zarno::io
