/*
 * Takes a RIFF wave file apart in memory and turns its sound into 16-bit samples. read_wav walks
 * the chunks in order, has read_format check the format, keeps the others as views and stops at
 * the data; what follows the data isn't looked at. Each refusal leaves its reason in `error`.
 */
#include "platform/wav.h"

namespace platform {
namespace {

// The last byte is taken first and ends up highest: the bytes 44 AC 00 00 give 0xAC44, which is
// 44100. No more than four fit.
std::uint32_t little_endian(std::string_view bytes) {
  std::uint32_t value = 0;
  for (std::size_t i = bytes.size(); i-- > 0;) value = value << 8 | static_cast<unsigned char>(bytes[i]);
  return value;
}

bool read_format(std::string_view body, WavFile& file, std::string& error) {
  if (body.size() < 16) {
    error = "its format is cut off";
    return false;
  }
  const std::uint32_t channels = little_endian(body.substr(2, 2));
  const std::uint32_t frequency = little_endian(body.substr(4, 4));
  const std::uint32_t bits = little_endian(body.substr(14, 2));
  if (little_endian(body.substr(0, 2)) != 1 || channels < 1 || channels > 2 || (bits != 8 && bits != 16) ||
      frequency < 1 || frequency > 1'000'000) {
    error = "it isn't plain mono or stereo sound of 8 or 16 bits";
    return false;
  }
  file.channels = static_cast<int>(channels);
  file.frequency = static_cast<int>(frequency);
  file.bits = static_cast<int>(bits);
  return true;
}

}  // namespace

std::optional<WavFile> read_wav(std::string_view content, std::string& error) {
  if (content.substr(0, 4) != "RIFF" || content.size() < 12 || content.substr(8, 4) != "WAVE") {
    error = "it is no wave file";
    return std::nullopt;
  }
  WavFile file;
  std::string_view rest = content.substr(12);
  while (rest.size() >= 8) {
    const std::string_view name = rest.substr(0, 4);
    const std::uint32_t size = little_endian(rest.substr(4, 4));
    rest.remove_prefix(8);
    // Checked before the cut, since remove_prefix beyond the end is undefined.
    if (size > rest.size()) {
      error = "its chunk \"" + std::string(name) + "\" is cut off";
      return std::nullopt;
    }
    const std::string_view body = rest.substr(0, size);
    rest.remove_prefix(size);
    if (name == "data") {
      file.data = body;
      return file;
    }
    if (name == "fmt ") {
      if (!read_format(body, file, error)) return std::nullopt;
    } else {
      file.extra_chunks.push_back({name, body});
    }
    // Chunks of an odd size are padded with a zero by most programs, but not by all; no name begins with one.
    if (size % 2 == 1 && !rest.empty() && rest.front() == '\0') rest.remove_prefix(1);
  }
  error = "it has no samples";
  return std::nullopt;
}

std::vector<std::int16_t> wav_samples(std::string_view data, int bits) {
  std::vector<std::int16_t> samples;
  if (bits == 8) {
    samples.reserve(data.size());
    for (const char byte : data) {
      // Moves the unsigned range round zero and widens it: 0 becomes -32768, 128 becomes 0 and 255
      // becomes 32512.
      samples.push_back(static_cast<std::int16_t>((static_cast<unsigned char>(byte) - 128) * 256));
    }
  } else {
    samples.reserve(data.size() / 2);
    // A lone last byte is left out. The cast brings the sign back: FF FF reads as 65535 and
    // becomes -1.
    for (std::size_t i = 0; i + 1 < data.size(); i += 2) {
      samples.push_back(static_cast<std::int16_t>(little_endian(data.substr(i, 2))));
    }
  }
  return samples;
}

}  // namespace platform
