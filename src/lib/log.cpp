/*
 * Gathers each record's text in a stream of its own and hands it to the one log file when the last
 * copy of the LogRecord goes. A channel first makes sure that the filter file has been read, then
 * asks the filter; a record that doesn't pass comes back empty. The destructor of RecordText lays
 * out the lines, and LogFile writes them and remembers the latest under its mutex. The flag
 * `inside_log` turns away records that the log's own file work would cause on the same thread.
 */
#include "lib/log.h"

#include <algorithm>
#include <deque>
#include <iterator>
#include <mutex>
#include <sstream>

#include "lib/exception.h"
#include "lib/files.h"
#include "lib/io/file_buf.h"
#include "lib/log_filter.h"
#include "platform/system.h"

namespace zarno {

namespace {

// Set while this thread works for the log itself: what the files report meanwhile must not come back in.
thread_local bool inside_log = false;

// Not to be nested on one thread: the inner one's end clears the flag for the outer one too.
class InsideLog {
 public:
  InsideLog() { inside_log = true; }
  ~InsideLog() { inside_log = false; }
  InsideLog(const InsideLog&) = delete;
  InsideLog& operator=(const InsideLog&) = delete;
};

std::string file_stem() {
  const auto program = platform::program_file();
  return program.empty() ? "_zarno" : std::string(split_path(program).name);
}

// The file that all records end up in, created with the first of them.
class LogFile {
 public:
  // `text` is whole lines.
  void write(LogLevel level, const std::string& text) {
    const std::lock_guard lock(mutex_);
    // A record logged by the file code below would come back here and wait for `mutex_`, which
    // this very thread holds; the flag drops it instead.
    const InsideLog inside;
    // Opening is tried once; when it fails, later records still reach the debugger and the recent
    // lines.
    if (!tried_) {
      tried_ = true;
      name_ = open_file_anywhere(file_, file_stem() + ".log");
    }
    if (debugged_ && level != LogLevel::info) platform::debug_output(text);
    if (file_.is_open()) file_.write(text.data(), text.size());
    remember(text);
  }

  std::string name() {
    const std::lock_guard lock(mutex_);
    return name_;
  }

  std::vector<std::string> recent_lines() {
    const std::lock_guard lock(mutex_);
    return {recent_.begin(), recent_.end()};
  }

 private:
  void remember(const std::string& text) {
    constexpr std::size_t lines_kept = 9, longest_line = 258;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
      if (line.size() > longest_line) {
        // Byte 258, counted from 0, is the first to go. If a three-byte character fills 257 to
        // 259, `end` steps back to 257 and the whole character goes.
        auto end = longest_line;
        while (end > 0 && (line[end] & 0xC0) == 0x80) --end;  // not inside a character
        line.resize(end);
      }
      recent_.push_back(std::move(line));
      if (recent_.size() > lines_kept) recent_.pop_front();
    }
  }

  std::mutex mutex_;
  platform::OpenFile file_;
  std::string name_;
  bool tried_ = false;
  const bool debugged_ = platform::debugger_attached();
  std::deque<std::string> recent_;
};

struct Log {
  LogFilter filter;
  std::once_flag filter_read;
  LogFile file;
};

// Every channel asks for it when it is constructed, so it outlives them all.
Log& the_log() {
  static Log log;
  return log;
}

std::string header(std::string_view name, LogLevel level) {
  constexpr const char* words[] = {"error: ", "warning: ", ""};
  return "[" + std::string(name) + "] " + words[static_cast<int>(level)];
}

// The text behind its header, further lines indented to stand below the first.
std::string laid_out(const std::string& header, std::string_view text) {
  // With the header "[A] ", the text "one\ntwo" becomes "[A] one" and, below it, "two" behind four
  // blanks. A newline at the very end adds no empty line.
  std::string lines = header;
  while (true) {
    const auto end = std::min(text.find('\n'), text.size());
    lines.append(text.substr(0, end)) += '\n';
    text.remove_prefix(std::min(end + 1, text.size()));
    if (text.empty()) return lines;
    lines.append(header.size(), ' ');
  }
}

class RecordText : public std::ostringstream {
 public:
  RecordText(std::string_view name, LogLevel level) : header_(header(name, level)), level_(level) {
    imbue(std::locale::classic());
    setf(std::ios::boolalpha);
  }
  ~RecordText() override {
    if (const auto text = view(); !text.empty()) the_log().file.write(level_, laid_out(header_, text));
  }

 private:
  std::string header_;
  LogLevel level_;
};

void read_filter_file() {
  std::string reserved_sign;
  {
    // While this lasts, a record from the file code is turned away before it reaches
    // std::call_once, which is still running this function. It ends before the message is written
    // below, since `write` sets and clears the flag itself.
    const InsideLog inside;
    io::FileBuf file(platform::program_folder() + "/" + file_stem() + ".log.ini", std::ios::in);
    const std::string text(std::istreambuf_iterator<char>(&file), {});
    try {
      the_log().filter.read(text);
    } catch (const Exception& exception) {
      reserved_sign = exception.what();
    }
  }
  // Goes straight to the file, as a channel would enter the running call_once again.
  if (!reserved_sign.empty())
    the_log().file.write(LogLevel::error, header({}, LogLevel::error) + reserved_sign + '\n');
}

bool log_accepts_records() {
  if (inside_log) return false;
  std::call_once(the_log().filter_read, read_filter_file);
  return true;
}

}  // namespace

LogChannel::LogChannel(std::string name, LogLevel level)
    : name_(std::move(name)),
      level_(level),
      filter_(the_log().filter.find_or_create(name_.empty() ? "*" : name_)) {}

LogRecord LogChannel::record_at_level(int detail) {
  // The filter file has to be read before the filter is asked, or the first record would pass
  // unfiltered.
  if (!log_accepts_records() || !the_log().filter.passes(filter_, level_, detail)) return {};
  return LogRecord(std::make_shared<RecordText>(name_, level_));
}

LogRecord LogChannel::record_text(std::string_view name, int detail) {
  if (!log_accepts_records() || !the_log().filter.passes(name, level_, detail)) return {};
  return LogRecord(std::make_shared<RecordText>(name, level_));
}

LogChannel& error_channel() {
  static LogChannel channel("", LogLevel::error);
  return channel;
}

LogChannel& info_channel() {
  static LogChannel channel("");
  return channel;
}

// The returned copy keeps the record open, so a caller can add to it; when the result is dropped,
// the record is written at once.
LogRecord log_with_prefix(LogChannel& channel, std::string_view text) {
  return channel.record() << text;
}

void log_error(std::string_view text) {
  log_with_prefix(error_channel(), text);
}

void log_info(std::string_view text) {
  log_with_prefix(info_channel(), text);
}

bool expectation_failed(const char* condition) {
  log_with_prefix(error_channel(), "EXPECT: ") << condition;
  return false;
}

std::string log_file_name() {
  return the_log().file.name();
}

std::vector<std::string> recent_log_lines() {
  return the_log().file.recent_lines();
}

}  // namespace zarno
