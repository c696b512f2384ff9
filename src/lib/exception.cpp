#include "lib/exception.h"

#include <stdexcept>
#include <typeinfo>

#include "lib/log.h"
#include "platform/system.h"

namespace zarno {

namespace {

template <class Error>
[[noreturn]] void throw_reported(const std::string& message, const SourceLocation& location) {
  const Error error(message);
  report_failure(location, error);
  throw error;
}

std::string place(const SourceLocation& location) {
  std::string text;
  if (*location.file_name())
    text += std::string(location.file_name()) + "(" + std::to_string(location.line()) + ") : ";
  if (*location.function_name()) text += std::string(location.function_name()) + " : ";
  return text;
}

}  // namespace

Exception::Exception(std::string message) : message_(std::move(message)) {}

const char* Exception::what() const noexcept {
  try {
    if (message_.empty()) message_ = platform::readable_type_name(typeid(*this).name());
    return message_.c_str();
  } catch (...) {
    return "zarno::Exception";
  }
}

void report_failure(const SourceLocation& location, const std::exception& exception) {
  static LogChannel channel("exception", LogLevel::error);
  channel.record() << platform::readable_type_name(typeid(exception).name()) << "\n    " << place(location)
                   << "\n    " << exception.what();
}

void throw_exception(const std::string& message) {
  throw Exception(message);
}

void throw_logic_error(const std::string& message, SourceLocation location) {
  throw_reported<std::logic_error>(message, location);
}

void throw_domain_error(const std::string& message, SourceLocation location) {
  throw_reported<std::domain_error>(message, location);
}

void throw_runtime_error(const std::string& message, SourceLocation location) {
  throw_reported<std::runtime_error>(message, location);
}

}  // namespace zarno
