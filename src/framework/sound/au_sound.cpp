/*
 * Turns the bytes of an AU file into 16-bit samples. DecodeAu reads the header's big-endian
 * fields, refuses what it can't use, and only then widens each sound byte to one sample, through
 * MuLawSample or by plain scaling.
 */
#include "framework/sound/au_sound.h"

#include <cstdint>

namespace Plim {
namespace {

std::uint32_t BigEndian(std::string_view bytes) {
  std::uint32_t value = 0;
  // The cast keeps bytes from 0x80 up from being extended with their sign, which would overwrite
  // the higher bytes.
  for (const char byte : bytes) value = value << 8 | static_cast<unsigned char>(byte);
  return value;
}

// The loudness falls as the byte rises, along eight straight lines.
std::int16_t MuLawSample(unsigned char byte) {
  struct Line {
    int lowest;
    int start;
    int slope;
  };
  constexpr Line lines[] = {{240, 510, 2},   {224, 988, 4},    {208, 1880, 8},    {192, 3536, 16},
                            {176, 6592, 32}, {160, 12192, 64}, {144, 22368, 128}, {128, 40672, 256}};
  // With the top bit set, both halves of the byte range share the values 128 to 255, so the search
  // ends at the last line at the latest. Byte 0xF0 takes the first line: 4 * (510 - 2 * 240) =
  // 120; 0x70 gives -120.
  const int level = byte | 0x80;
  const Line* line = lines;
  while (level < line->lowest) ++line;
  const int sample = 4 * (line->start - line->slope * level);
  return static_cast<std::int16_t>(byte & 0x80 ? sample : -sample);
}

}  // namespace

std::shared_ptr<platform::SoundData> DecodeAu(std::string_view content, std::string& error) {
  if (content.size() < 24 || !content.starts_with(".snd")) {
    error = "it is no AU file";
    return nullptr;
  }
  const auto field = [&](std::size_t index) { return BigEndian(content.substr(4 * index, 4)); };
  const std::uint32_t offset = field(1);
  const std::uint32_t size = field(2);
  const std::uint32_t encoding = field(3);
  const std::uint32_t frequency = field(4);
  const std::uint32_t channels = field(5);
  // The offset is tested first: beyond the end, the subtraction would wrap around and let a wrong
  // size pass.
  if (offset > content.size() || size > content.size() - offset) {
    error = "it is cut off";
    return nullptr;
  }
  if ((encoding != 1 && encoding != 2) || channels < 1 || channels > 2 || frequency < 1 ||
      frequency > 1'000'000) {
    error = "it isn't mono or stereo sound of 8 bits";
    return nullptr;
  }
  auto sound = std::make_shared<platform::SoundData>();
  sound->channels = static_cast<int>(channels);
  sound->frequency = static_cast<int>(frequency);
  sound->samples.reserve(size);
  for (const char byte : content.substr(offset, size)) {
    // Linear bytes are signed: -128 becomes -32768 and 127 becomes 32512.
    sound->samples.push_back(encoding == 1 ? MuLawSample(static_cast<unsigned char>(byte))
                                           : static_cast<std::int16_t>(static_cast<signed char>(byte) * 256));
  }
  return sound;
}

}  // namespace Plim
