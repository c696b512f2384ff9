#pragma once

// Which log records are written. Everything passes until the filter file narrows it:
//
//     [*]            ; every channel
//     -              ; writes nothing
//     [Core.Profiles]
//     + warning -1   ; everything again, but warnings without their details

#include <array>
#include <limits>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

#include "lib/log.h"

namespace zarno {

// The largest detail that passes at each level; a negative one silences the level.
struct LogFilterEntry {
  static constexpr int unlimited = std::numeric_limits<int>::max();
  std::array<int, 3> thresholds = {unlimited, unlimited, unlimited};

  bool passes(LogLevel level, int detail) const { return detail <= thresholds[static_cast<int>(level)]; }
};

// Entries stay where they are for the life of the filter. The name "*" stands for every channel without an
// entry of its own, "!" for the whole log.
class LogFilter {
 public:
  const LogFilterEntry& find_or_create(std::string_view name);

  bool passes(const LogFilterEntry& entry, LogLevel level, int detail) const {
    return global_.passes(level, detail) && entry.passes(level, detail);
  }
  bool passes(std::string_view name, LogLevel level, int detail);

  // Throws Exception at a sign that is reserved; what stands before it holds.
  void read(std::string_view text);

 private:
  LogFilterEntry& entry(std::string_view name);

  std::mutex mutex_;  // for the map; thresholds change only in `read`, before the first record
  LogFilterEntry global_;
  LogFilterEntry default_;
  std::map<std::string, LogFilterEntry, std::less<>> entries_;
};

}  // namespace zarno
