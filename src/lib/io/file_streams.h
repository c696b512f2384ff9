#pragma once

#include <string>

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::io {

// Built before the stream that uses it and destroyed after.
template <class Buffer>
class FStreamMixin {
 protected:
  Buffer file_;
};

// Reads a saved file:
//
//   io::IFStream in(name);
//   in >> profile;
template <class Buffer>
class BasicIFStream : private FStreamMixin<Buffer>, public IStream {
 public:
  BasicIFStream() : IStream(this->file_) {}
  explicit BasicIFStream(const std::string& name, unsigned exceptions = every_failure) : BasicIFStream() {
    open(name, exceptions);
  }

  // Leaves the file that was open before, and all that was read from it.
  void open(const std::string& name, unsigned exceptions = every_failure, Header header = Header::expected) {
    close();
    reset(exceptions);
    if (!this->file_.open(name, std::ios::in | std::ios::binary)) return set_state(fail);
    if (header == Header::expected) read_header();
  }
  void close() { this->file_.close(); }
};

using IFStream = BasicIFStream<FileBuf>;
// For the game's own files, which may lie in an archive (lib/pak.h).
using IArcStream = BasicIFStream<ArcBuf>;

// Saves a file; folders that are missing are made. The old file stands until everything is written:
//
//   io::OFStream out(name);
//   out << profile;
//   out.close();
class OFStream : private FStreamMixin<FileBuf>, public OStream {
 public:
  OFStream() : OStream(file_) {}
  explicit OFStream(const std::string& name, unsigned exceptions = every_failure);
  // Closes too, but tells nobody when that fails.
  ~OFStream();

  // Closes the file that was open before.
  void open(const std::string& name, unsigned exceptions = every_failure, Header header = Header::expected);
  // The new file takes the old one's place. A failure, now or before, leaves the old one.
  void close();
};

}  // namespace zarno::io
