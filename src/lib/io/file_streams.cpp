/*
 * Lets the stream's state decide what becomes of its file: after a failure the new one is dropped,
 * otherwise it replaces the old.
 */
#include "lib/io/file_streams.h"

namespace zarno::io {

OFStream::OFStream(const std::string& name, unsigned exceptions) : OFStream() {
  open(name, exceptions);
}

OFStream::~OFStream() {
  // A good stream is left for FileBuf's destructor to close.
  if (!good()) file_.discard();
}

void OFStream::open(const std::string& name, unsigned exceptions, Header header) {
  if (file_.is_open()) close();
  reset(exceptions);
  if (!file_.open(name, std::ios::out | std::ios::trunc | std::ios::binary)) return set_state(fail);
  if (header == Header::expected) write_header();
}

void OFStream::close() {
  flush();
  if (!good()) return file_.discard();
  if (!file_.close()) set_state(fail);
}

}  // namespace zarno::io
