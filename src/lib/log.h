#pragma once

// The program's log. Code writes through named channels; a filter file beside the log can silence them one by
// one. Safe to use from every thread: a record's line is never mixed with another's.

#include <memory>
#include <ostream>
#include <string>
#include <string_view>

namespace zarno {

struct LogFilterEntry;
class LogStream;

enum class LogLevel { error, warning, info };

// One line being written; it ends with its last copy. An empty record takes text and forgets it.
class LogRecord {
 public:
  class Sentry;

  LogRecord() = default;
  explicit LogRecord(std::shared_ptr<Sentry> sentry);

  explicit operator bool() const { return stream_ != nullptr; }

  template <class Item>
  const LogRecord& operator<<(const Item& item) const {
    if (stream_) *stream_ << item;
    return *this;
  }
  const LogRecord& operator<<(std::ostream& (*manipulator)(std::ostream&)) const {
    if (stream_) *stream_ << manipulator;
    return *this;
  }

 private:
  std::shared_ptr<Sentry> sentry_;
  std::ostream* stream_ = nullptr;
};

class LogChannel {
 public:
  // `flags`: 1 error, 2 warning, anything else information. A larger detail is filtered out sooner.
  LogChannel(std::string name, int flags, int detail = 0);

  LogRecord record();
  LogRecord record_at_level(int detail);
  // The same under another channel's name.
  LogRecord record_text(std::string_view name, int detail);

 private:
  std::string name_;
  LogLevel level_;
  int detail_;
  LogFilterEntry* filter_;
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

}  // namespace zarno

// True when the condition holds; otherwise logs it and is false, and the caller goes on with a fallback.
#define ZARNO_EXPECT(condition) (static_cast<bool>(condition) || ::zarno::expectation_failed(#condition))
