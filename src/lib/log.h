#pragma once

// The program's log. Code writes through named channels; a filter file beside the program can silence them
// one by one. Safe to use from every thread: a record is written whole when it ends, never mixed with
// another's.

#include <memory>
#include <ostream>
#include <string>
#include <string_view>
#include <vector>

namespace zarno {

struct LogFilterEntry;

enum class LogLevel { error, warning, info };

// One entry being written; it ends with its last copy. An empty record takes text and forgets it.
class LogRecord {
 public:
  LogRecord() = default;
  explicit LogRecord(std::shared_ptr<std::ostream> text) : text_(std::move(text)) {}

  explicit operator bool() const { return text_ != nullptr; }

  template <class Item>
  const LogRecord& operator<<(const Item& item) const {
    if (text_) *text_ << item;
    return *this;
  }
  const LogRecord& operator<<(std::ostream& (*manipulator)(std::ostream&)) const {
    if (text_) *text_ << manipulator;
    return *this;
  }

 private:
  std::shared_ptr<std::ostream> text_;
};

class LogChannel {
 public:
  explicit LogChannel(std::string name, LogLevel level = LogLevel::info);

  LogRecord record() { return record_at_level(0); }
  // The larger the detail, the sooner a filter silences the record.
  LogRecord record_at_level(int detail);
  // The same under another channel's name.
  LogRecord record_text(std::string_view name, int detail);

 private:
  std::string name_;
  LogLevel level_;
  const LogFilterEntry& filter_;
};

// The channels without a name.
LogChannel& error_channel();
LogChannel& info_channel();

LogRecord log_with_prefix(LogChannel& channel, std::string_view text);

// Whole lines on the channels without a name.
void log_error(std::string_view text);
void log_info(std::string_view text);

// Logs "EXPECT: " and the text; always false.
bool expectation_failed(const char* condition);

// Where the log is being written; empty until the first record, or when no folder takes it.
std::string log_file_name();
// The last lines of the log, oldest first, long ones cut.
std::vector<std::string> recent_log_lines();

}  // namespace zarno

// True when the condition holds; otherwise logs it and is false, and the caller goes on with a fallback.
#define ZARNO_EXPECT(condition) (static_cast<bool>(condition) || ::zarno::expectation_failed(#condition))
