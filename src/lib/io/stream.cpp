/*
 * Records failures in a stream's state and turns those its owner chose into a Failure, which is
 * reported before it is thrown.
 */
#include "lib/io/stream.h"

#include <typeinfo>

#include "lib/io/file_buf.h"
#include "platform/system.h"

namespace zarno::io {

// Tests all bits gathered so far: with `bad` added silently and set to throw, a later call for
// `eof` throws too.
void Stream::set_state(unsigned bits, const std::string& error) {
  state_ |= bits;
  if (state_ & exceptions_) throw_failure_(error);
}

void Stream::reset(unsigned exceptions) {
  state_ = 0;
  exceptions_ = exceptions;
  has_lengths_ = true;
  is_old_form_ = false;
}

void Stream::throw_failure_(const std::string& text) const {
  ErrorInfo error{text, ""};
  if (const auto* file = dynamic_cast<const StreamBufEx*>(buffer_)) {
    if (text.empty()) error.text = file->error_info().text;
    error.context = file->name();
  } else {
    error.context = platform::readable_type_name(typeid(*buffer_).name());
  }
  if (error.text.empty()) error.text = "i/o error";
  const Failure failure(error);
  report_failure(SourceLocation::current(), failure);
  throw failure;
}

}  // namespace zarno::io
