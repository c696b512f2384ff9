/*
 * Finds a sound by its name without extension and returns its samples, keeping a masked wave file
 * of whatever had to be decoded. LoadSoundFile tries the cache, then a plain wave file, then the
 * other extensions in their order, and writes the cache after a successful decoding. ReadWaveFile
 * serves both kinds of wave file: the extra chunks that WriteCache adds tell it whether the source
 * has changed and how to unmask the data. WriteCache and IsStale must therefore agree on the
 * layout of "dep ".
 */
#include "framework/sound/sound_file.h"

#include <cstdint>
#include <string_view>

#include "framework/sound/au_sound.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "platform/files.h"
#include "platform/text.h"
#include "platform/wav.h"

namespace Plim {
namespace {

using Sound = std::shared_ptr<const platform::SoundData>;

// A cached wave file tells its source and the source's time in the chunk "dep ", and the byte that its
// samples are masked with in "xor ".
constexpr char cache_mask = 0x5A;

// The lowest byte comes first: 258 in two bytes is 02 01.
std::string LittleEndian(std::uint64_t value, int bytes) {
  std::string text;
  for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> 8 * i);
  return text;
}

// In steps of 100 ns since 1601, little-endian; zeros when there is no such file.
std::string SourceTime(std::string_view source) {
  const std::optional<platform::FileStatus> status = PakFileStatus(source);
  // Adding the seconds from 1601 to 1970 moves the file's time to the older epoch before it is
  // scaled to 100 ns.
  const std::int64_t time = status ? (status->modified + 11'644'473'600) * 10'000'000 : 0;
  return LittleEndian(static_cast<std::uint64_t>(time), 8);
}

// The body is two bytes of length, the source's path and eight bytes of time. The path is measured
// from the body's size: 15 bytes leave 5 for it. Fewer than 10 would make that subtraction wrap
// around, so they count as stale. A source that has vanished yields zeros, which differ from the
// time recorded while it existed.
bool IsStale(std::string_view dependency) {
  if (dependency.size() < 10) return true;
  const std::string_view source = dependency.substr(2, dependency.size() - 10);
  return dependency.substr(dependency.size() - 8) != SourceTime(source);
}

// Without an error when the file is missing or stale.
Sound ReadWaveFile(const std::string& path, std::string& error) {
  std::optional<std::string> content = ReadPakFile(path);
  if (!content) return nullptr;
  const std::optional<platform::WavFile> file = platform::read_wav(*content, error);
  if (!file) return nullptr;
  std::string data(file->data);
  for (const auto& [name, body] : file->extra_chunks) {
    if (name == "dep " && IsStale(body)) return nullptr;
    if (name == "xor " && !body.empty()) {
      // A mask is undone by applying it again, on the raw bytes and before they are combined into
      // samples.
      for (char& byte : data) byte ^= body.front();
    }
  }
  return std::make_shared<platform::SoundData>(
      platform::SoundData{file->channels, file->frequency, platform::wav_samples(data, file->bits)});
}

void WriteCache(const std::string& path, const platform::SoundData& sound, const std::string& source) {
  const auto chunk = [](const char* name, const std::string& body) {
    return name + LittleEndian(body.size(), 4) + body;
  };
  const auto channels = static_cast<std::uint64_t>(sound.channels);
  const auto frequency = static_cast<std::uint64_t>(sound.frequency);
  // Uncompressed samples of 16 bits. The fourth field is bytes per second and the fifth bytes per
  // sample of all channels: 176400 and 4 for stereo at 44100.
  const std::string format = LittleEndian(1, 2) + LittleEndian(channels, 2) + LittleEndian(frequency, 4) +
                             LittleEndian(frequency * channels * 2, 4) + LittleEndian(channels * 2, 2) +
                             LittleEndian(16, 2);
  std::string data;
  data.reserve(2 * sound.samples.size());
  for (const std::int16_t sample : sound.samples) {
    // The low byte goes first, and the shift binds tighter than the mask: 0x1234 is written as 6E
    // 48.
    data += static_cast<char>(sample ^ cache_mask);
    data += static_cast<char>(sample >> 8 ^ cache_mask);
  }
  const std::string chunks = "WAVE" + chunk("fmt ", format) +
                             chunk("dep ", LittleEndian(source.size(), 2) + source + SourceTime(source)) +
                             chunk("xor ", std::string(1, cache_mask)) + chunk("data", data);
  // Without the cache the sound is only loaded more slowly.
  platform::replace_file(path, chunk("RIFF", chunks));
}

// Empty for names that would lead out of the cache.
std::string CachePath(const std::string& name, const std::string& data_folder) {
  const std::string clean = platform::clean_name(name);
  // The size is tested first, so that the two characters looked at exist. With slashes around the
  // name, ".." is found only as a whole folder: "a/../b" is refused, "a..b" is not.
  if (clean.size() <= 2 || clean[0] == '/' || clean[1] == ':' ||
      ("/" + clean + "/").find("/../") != std::string::npos)
    return "";
  return data_folder + (data_folder.empty() ? "" : "/") + "cached/" + clean + ".wav";
}

}  // namespace

std::string SoundName(const std::string& file) {
  std::string name = platform::clean_name(file);
  const std::string folded = platform::fold_case(name);
  for (const std::string_view extension : sound_extensions) {
    // The folded copy serves only for comparing and is never shortened, so one extension at most
    // is removed: "a.ogg.wav" becomes "a.ogg".
    if (folded.ends_with(extension)) name.resize(name.size() - extension.size());
  }
  return name;
}

Sound LoadSoundFile(const std::string& name, const std::string& data_folder) {
  std::string error;
  const std::string cache = CachePath(name, data_folder);
  if (!cache.empty()) {
    // A cached file that is missing, stale or damaged isn't reported, since the search below can
    // replace it.
    if (Sound sound = ReadWaveFile(cache, error)) return sound;
  }
  const auto report = [](const std::string& path, const std::string& error) {
    zarno::log_error("The sound \"" + path + "\" can't be used: " + error);
  };
  // Drops what the cache may have left, so that only an error of the wave file itself is logged.
  error.clear();
  if (Sound sound = ReadWaveFile(name + ".wav", error)) return sound;
  if (!error.empty()) report(name + ".wav", error);

  for (const std::string_view extension : sound_extensions) {
    if (extension == ".wav") continue;
    const std::string source = name + std::string(extension);
    std::optional<std::string> content = ReadPakFile(source);
    if (!content) continue;
    const Sound sound =
        extension == ".au" ? DecodeAu(*content, error) : platform::decode_sound(std::move(*content), error);
    if (!sound) {
      report(source, error);
      // A damaged file doesn't end the search; the next extension may still give the sound.
      continue;
    }
    if (!cache.empty()) WriteCache(cache, *sound, source);
    return sound;
  }
  return nullptr;
}

}  // namespace Plim
