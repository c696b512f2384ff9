#pragma once

// How the game's code fails: what is thrown is logged first, with its place.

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
// "file.cpp(12) : void f() : ".
std::string place_text(const SourceLocation& location);

// Logs the failure on the channel "exception"; every throw site calls it first. With `ask_at_failures` a
// developer is asked before, and may stop in the debugger here or end the program.
void report_failure(const SourceLocation& location, const std::exception& exception);

// Throws Exception without logging it.
[[noreturn]] void throw_exception(const std::string& message);
[[noreturn]] void throw_logic_error(const std::string& message,
                                    SourceLocation location = SourceLocation::current());
[[noreturn]] void throw_domain_error(const std::string& message,
                                     SourceLocation location = SourceLocation::current());
[[noreturn]] void throw_runtime_error(const std::string& message,
                                      SourceLocation location = SourceLocation::current());

// Off at the start.
void ask_at_failures(bool on);

enum class AssertionAnswer { debug, go_on, stop };
// Asks a developer about a failed assertion. One question is open at a time: another thread's waits, and what
// fails while the question is shown is only logged.
AssertionAnswer show_assertion_message(const SourceLocation& location, const std::string& message);

// Shows a message with the last lines of the log. The flags 3 ask "Retry, Cancel", 7 "Abort, Retry, Ignore",
// all others "OK". The answer: 0 OK, 1 Cancel or Abort, 2 Retry, 4 Ignore.
int report_error(const std::string& message, const std::string& caption, int answer_flags = 0,
                 const std::string& extra_text = {});
// The same with what an exception says, for one that ends the program.
int report_exception(const std::exception& exception, int answer_flags = 0,
                     const std::string& extra_text = {});

}  // namespace zarno
