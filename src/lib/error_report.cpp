#include <typeinfo>

#include "lib/exception.h"
#include "lib/log.h"
#include "platform/system.h"
#include "platform/window.h"

namespace zarno {

namespace {

std::string report_text(const std::string& message, const std::string& extra_text) {
  std::string text = message + "\n\n";
  if (const auto log_file = log_file_name(); !log_file.empty()) {
    text += "Recent log entries (\"" + log_file + "\"):\n";
    for (const auto& line : recent_log_lines()) text += line + "\n";
    text += "\n";
  }
  return text + extra_text;
}

platform::MessageButtons buttons_for(int answer_flags) {
  if (answer_flags == 3) return platform::MessageButtons::retry_cancel;
  if (answer_flags == 7) return platform::MessageButtons::abort_retry_ignore;
  return platform::MessageButtons::ok;
}

}  // namespace

int report_exception(const std::exception& exception, int answer_flags, const std::string& extra_text) {
  try {
    const auto title = platform::readable_type_name(typeid(exception).name());
    switch (platform::show_message(title, report_text(exception.what(), extra_text),
                                   buttons_for(answer_flags), true)) {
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
    log_error(std::string("z::report_error() failed with std::exception: ") + failure.what());
    return 1;
  }
}

}  // namespace zarno
