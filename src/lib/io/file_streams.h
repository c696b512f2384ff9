#pragma once

#include <string>

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::io {

// Built before the stream that uses it and destroyed after.
class FStreamMixin {
 protected:
  FileBuf file_;
};
class ArcStreamMixin {
 protected:
  explicit ArcStreamMixin(const std::string& name) : file_(name) {}
  ArcBuf file_;
};

// Reads a saved file:
//
//   io::IFStream in(name);
//   in >> profile;
class IFStream : private FStreamMixin, public IStream {
 public:
  explicit IFStream(const std::string& name, unsigned exceptions = every_failure);
};

// Reads one of the game's own files, which may lie in an archive (lib/pak.h).
class IArcStream : private ArcStreamMixin, public IStream {
 public:
  explicit IArcStream(const std::string& name, unsigned exceptions = every_failure);
};

// Saves a file; folders that are missing are made. The old file stands until everything is written:
//
//   io::OFStream out(name);
//   out << profile;
//   out.close();
class OFStream : private FStreamMixin, public OStream {
 public:
  explicit OFStream(const std::string& name, unsigned exceptions = every_failure);
  // Closes too, but tells nobody when that fails.
  ~OFStream();

  // The new file takes the old one's place. A failure, now or before, leaves the old one.
  void close();
};

}  // namespace zarno::io
