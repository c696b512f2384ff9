#pragma once

// How the game's code fails: every throw goes through `report_failure`, which logs what and where.

#include <exception>
#include <source_location>
#include <string>

namespace zarno {

class Exception : public std::exception {
 public:
  Exception() = default;
  explicit Exception(std::string message);

  // Without a message: the name of the exception's class.
  const char* what() const noexcept override;

 private:
  mutable std::string message_;
};

using SourceLocation = std::source_location;

// Logs the failure on the channel "exception"; every throw site calls it first.
void report_failure(const SourceLocation& location, const std::exception& exception);

[[noreturn]] void throw_exception(const std::string& message);
[[noreturn]] void throw_logic_error(const std::string& message,
                                    SourceLocation location = SourceLocation::current());
[[noreturn]] void throw_domain_error(const std::string& message,
                                     SourceLocation location = SourceLocation::current());
[[noreturn]] void throw_runtime_error(const std::string& message,
                                      SourceLocation location = SourceLocation::current());

// Shows the player that the program can't go on, with the last lines of the log. See error_report.cpp for the
// answers.
int report_exception(const std::exception& exception, int answer_flags = 0,
                     const std::string& extra_text = {});

}  // namespace zarno
