#include "lib/io/file_streams.h"

namespace zarno::io {

IFStream::IFStream(const std::string& name, unsigned exceptions) : IStream(file_, exceptions) {
  if (file_.open(name, std::ios::in | std::ios::binary)) {
    read_header();
  } else {
    set_state(fail);
  }
}

IArcStream::IArcStream(const std::string& name, unsigned exceptions)
    : ArcStreamMixin(name), IStream(file_, exceptions) {
  if (file_.is_open()) {
    read_header();
  } else {
    set_state(fail);
  }
}

OFStream::OFStream(const std::string& name, unsigned exceptions) : OStream(file_, exceptions) {
  if (file_.open(name, std::ios::out | std::ios::trunc | std::ios::binary)) {
    write_header();
  } else {
    set_state(fail);
  }
}

OFStream::~OFStream() {
  if (!good()) file_.discard();
}

void OFStream::close() {
  flush();
  if (!good()) return file_.discard();
  if (!file_.close()) set_state(fail);
}

}  // namespace zarno::io
