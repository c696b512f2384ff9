/*
 * Makes exceptions and sees that a failure is logged before it is thrown. The functions for
 * standard exceptions share throw_reported(), which calls report_failure() first, while
 * throw_exception() throws at once. report_failure() puts a question only when ask_at_failures()
 * has switched that on, and otherwise just logs.
 */
#include "lib/exception.h"

#include <atomic>
#include <cstdlib>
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

std::atomic<bool> asks = false;

}  // namespace

Exception::Exception(std::string message) : message_(std::move(message)) {}

const char* Exception::what() const noexcept {
  try {
    // The name is stored in the member because the returned pointer must outlive this call. The
    // constructor couldn't find it, as the object's type there is still Exception.
    if (message_.empty()) message_ = platform::readable_type_name(typeid(*this).name());
    return message_.c_str();
  } catch (...) {
    // what() is noexcept, so an exception that left it would end the program.
    return "zarno::Exception";
  }
}

std::string place_text(const SourceLocation& location) {
  std::string text;
  // A location made by default has empty names, and its parts are then left out.
  if (*location.file_name())
    text += std::string(location.file_name()) + "(" + std::to_string(location.line()) + ") : ";
  if (*location.function_name()) text += std::string(location.function_name()) + " : ";
  return text;
}

void ask_at_failures(bool on) {
  asks = on;
}

void report_failure(const SourceLocation& location, const std::exception& exception) {
  const AssertionAnswer answer =
      asks ? show_assertion_message(location, exception.what()) : AssertionAnswer::go_on;
  static LogChannel channel("exception", LogLevel::error);
  channel.record() << platform::readable_type_name(typeid(exception).name()) << "\n    "
                   << place_text(location) << "\n    " << exception.what();
  // The answer is acted on only after the record is made, so the log has the failure even when the
  // program ends here.
  if (answer == AssertionAnswer::debug) platform::break_into_debugger();
  if (answer == AssertionAnswer::stop) std::abort();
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
