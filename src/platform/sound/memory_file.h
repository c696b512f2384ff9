#pragma once

// A file's content with a position, for decoders that read through callbacks.

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <string>

namespace platform {

class MemoryFile {
 public:
  explicit MemoryFile(std::string content) : content_(std::move(content)) {}

  std::size_t read(void* out, std::size_t count) {
    count = std::min(count, content_.size() - position_);
    std::memcpy(out, content_.data() + position_, count);
    position_ += count;
    return count;
  }

  // `origin` as in fseek. The new position, or -1 outside the file.
  std::int64_t seek(std::int64_t offset, int origin) {
    const auto size = static_cast<std::int64_t>(content_.size());
    const std::int64_t base = origin == SEEK_SET ? 0 : origin == SEEK_CUR ? tell() : size;
    if (offset < -base || offset > size - base) return -1;
    position_ = static_cast<std::size_t>(base + offset);
    return base + offset;
  }

  std::int64_t tell() const { return static_cast<std::int64_t>(position_); }

 private:
  std::string content_;
  std::size_t position_ = 0;
};

}  // namespace platform
