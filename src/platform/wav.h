#pragma once

// Wave files, taken apart in memory.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// The views point into the content that was read.
struct WavFile {
  int channels = 1;  // 1 or 2
  int frequency = 22050;
  int bits = 16;  // 8 or 16
  std::string_view data;

  struct Chunk {
    std::string_view name;
    std::string_view body;
  };
  std::vector<Chunk> extra_chunks;  // those before the data
};

std::optional<WavFile> read_wav(std::string_view content, std::string& error);

// The samples of a wave file's data: 8 bits without a sign, or 16 with one.
std::vector<std::int16_t> wav_samples(std::string_view data, int bits);

}  // namespace platform
