#pragma once

// Why reading or writing failed, in a line that a person can act on.

#include <cstdint>
#include <string>

#include "lib/exception.h"

namespace zarno {

// What went wrong and where it happened, mostly a file's name. To add an outer context, wrap it:
// `ErrorInfo{inner.format(), name}`.
struct ErrorInfo {
  std::string text;
  std::string context;

  // "No such file or directory ('data/levels.xml')"; without a context the text alone.
  std::string format() const;
};

// The system's text for an error number.
struct SystemErrorInfo : ErrorInfo {
  explicit SystemErrorInfo(int code);
};

namespace io {

struct InvalidFactoryIdError : ErrorInfo {
  InvalidFactoryIdError(std::uint32_t id, std::uint32_t factories);
};

struct InvalidFactoryNameLengthError : ErrorInfo {
  explicit InvalidFactoryNameLengthError(std::uint32_t length);
};

// Thrown by the streams.
class Failure : public Exception {
 public:
  explicit Failure(const std::string& text = {}) : Exception(text.empty() ? "i/o error" : text) {}
  explicit Failure(const ErrorInfo& error) : Failure(error.format()) {}
};

}  // namespace io
}  // namespace zarno
