/*
 * Shows a failure in a message box and turns the button pressed into an answer. report_exception()
 * and show_assertion_message() both go through report_error(), which adds the log's last lines and
 * picks the buttons. Only assertions take the lock and the is_open flag, because another one can
 * fail while the box is shown.
 */
#include <mutex>
#include <typeinfo>

#include "lib/exception.h"
#include "lib/log.h"
#include "platform/system.h"
#include "platform/window.h"

namespace zarno {

namespace {

std::string report_text(const std::string& message, const std::string& extra_text) {
  std::string text = message.empty() ? "" : message + "\n\n";
  if (const auto log_file = log_file_name(); !log_file.empty()) {
    text += "Recent log entries (\"" + log_file + "\"):\n";
    for (const auto& line : recent_log_lines()) text += line + "\n";
    text += "\n";
  }
  return text + extra_text;
}

// The flags are sums of the answers they allow: 1 + 2 = 3 for cancel and retry, 1 + 2 + 4 = 7 with
// ignore as well.
platform::MessageButtons buttons_for(int answer_flags) {
  if (answer_flags == 3) return platform::MessageButtons::retry_cancel;
  if (answer_flags == 7) return platform::MessageButtons::abort_retry_ignore;
  return platform::MessageButtons::ok;
}

}  // namespace

int report_error(const std::string& message, const std::string& caption, int answer_flags,
                 const std::string& extra_text) {
  try {
    switch (
        platform::show_message(caption, report_text(message, extra_text), buttons_for(answer_flags), true)) {
      case platform::MessageAnswer::cancel:
      case platform::MessageAnswer::abort:
        return 1;
      case platform::MessageAnswer::retry:
        return 2;
      case platform::MessageAnswer::ignore:
        return 4;
      default:
        return 0;
    }
  } catch (const std::exception& failure) {
    // A failure to show the message must not replace the one being reported, so it goes to the
    // log. The 1 makes an assertion stop the program.
    log_error(std::string("z::report_error() failed with std::exception: ") + failure.what());
    return 1;
  }
}

int report_exception(const std::exception& exception, int answer_flags, const std::string& extra_text) {
  // typeid looks at the object behind the reference, so the caption names the class that was
  // thrown and not std::exception.
  return report_error(exception.what(), platform::readable_type_name(typeid(exception).name()), answer_flags,
                      extra_text);
}

AssertionAnswer show_assertion_message(const SourceLocation& location, const std::string& message) {
  // Recursive, because a nested failure on the same thread has to get past the lock to find
  // is_open set; a plain mutex would block it there.
  static std::recursive_mutex mutex;
  static bool is_open = false;
  const std::scoped_lock lock(mutex);
  if (is_open) {
    LogChannel("assertion", LogLevel::error).record()
        << "Nested failed assertion: \n    " << place_text(location) << message;
    return AssertionAnswer::go_on;
  }
  is_open = true;
  const int answer = report_error(message, "Assertion failed!", 7,
                                  "File:     " + std::string(location.file_name()) +            //
                                      "\nLine:     " + std::to_string(location.line()) +        //
                                      "\nFunction: " + std::string(location.function_name()) +  //
                                      "\n\nPress 'Abort'  to stop program execution\n"
                                      "Press 'Retry'  to debug program\n"
                                      "Press 'Ignore' to continue program execution\n");
  is_open = false;
  // Logged before returning, as the caller may then end the program or break into the debugger.
  if (answer != 4)
    LogChannel("assertion", LogLevel::error).record() << "CallStack:\n" << platform::call_stack();
  // 2 debugs and 4 goes on; anything else, such as the 1 for Abort, stops.
  return answer == 2 ? AssertionAnswer::debug : answer == 4 ? AssertionAnswer::go_on : AssertionAnswer::stop;
}

}  // namespace zarno
