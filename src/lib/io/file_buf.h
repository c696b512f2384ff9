#pragma once

// The buffers under the object streams.

#include <cstdint>
#include <ios>
#include <optional>
#include <sstream>
#include <streambuf>
#include <string>
#include <vector>

#include "lib/io/error_info.h"
#include "platform/files.h"

namespace zarno::io {

// A stream buffer that can say what it stands for and what went wrong in it.
class StreamBufEx : public std::streambuf {
 public:
  virtual const std::string& name() const = 0;
  // Empty until something fails.
  virtual const ErrorInfo& error_info() const = 0;
};

// A buffered file. What is written with `out | trunc` takes the old file's place only when it is closed and
// every byte arrived; a failure, or an exception that passes through the writer, leaves the old file whole.
class FileBuf : public StreamBufEx {
 public:
  FileBuf() = default;
  FileBuf(const std::string& name, std::ios::openmode mode) { open(name, mode); }
  ~FileBuf() override;
  FileBuf(const FileBuf&) = delete;
  FileBuf& operator=(const FileBuf&) = delete;

  // `in`, `out`, `out | app`, `in | out`, `out | trunc` or `in | out | trunc`, any of them with `ate`. Unlike
  // the standard one, `out` alone keeps the old content. Only `in` without `binary` reads text: line ends
  // become '\n' and the byte 26 ends it.
  bool open(const std::string& name, std::ios::openmode mode);
  bool is_open() const { return file_ != nullptr; }
  // False when anything that was written may be lost.
  bool close();
  // Closes without an old file being replaced.
  void discard();

  const std::string& name() const override { return name_; }
  const ErrorInfo& error_info() const override { return error_; }

 protected:
  int_type underflow() override;
  int_type overflow(int_type character) override;
  int sync() override;
  std::streamsize showmanyc() override;
  pos_type seekoff(off_type offset, std::ios::seekdir origin, std::ios::openmode which) override;
  pos_type seekpos(pos_type position, std::ios::openmode which) override;

 private:
  bool can(std::ios::openmode use) const { return file_ && (mode_ & use) && !write_failed_; }
  bool is_text() const { return !(mode_ & (std::ios::binary | std::ios::out)); }
  std::int64_t position() const;
  std::int64_t end();
  bool settle();
  bool write_out(std::size_t count);
  void read_text();
  void fail(const char* what, int error);

  std::string name_;
  ErrorInfo error_;
  std::ios::openmode mode_{};
  platform::OpenFile plain_file_;
  std::optional<platform::FileReplacement> replacement_;
  platform::OpenFile* file_ = nullptr;  // one of the two
  int exceptions_at_open_ = 0;
  bool write_failed_ = false;

  // A stretch of the file. Moving inside it costs no call to the system.
  std::vector<char> buffer_;
  std::int64_t start_ = 0;
  std::size_t filled_ = 0;
  std::int64_t idle_position_ = 0;  // while neither reading nor writing
};

// One of the game's own files, from an archive or the disk, to be read.
class ArcBuf : public StreamBufEx {
 public:
  bool open(const std::string& name, std::ios::openmode mode = std::ios::in);
  void close() { setg(nullptr, nullptr, nullptr); }

  const std::string& name() const override { return name_; }
  const ErrorInfo& error_info() const override { return error_; }

 protected:
  pos_type seekoff(off_type offset, std::ios::seekdir origin, std::ios::openmode which) override;
  pos_type seekpos(pos_type position, std::ios::openmode which) override;

 private:
  std::string name_;
  std::string content_;
  ErrorInfo error_;
};

// Bytes in memory, written and read back; `str()` gives them all.
using MemBuf = std::stringbuf;

}  // namespace zarno::io
