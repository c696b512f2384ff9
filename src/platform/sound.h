#pragma once

// One mixer for everything that sounds. Without a sound card it runs silent and keeps time; a test renders it
// into memory instead. Voices and music may outlive their mixer, silently.

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace platform {

// Decoded samples, shared by the voices that play them.
struct SoundData {
  int channels = 1;  // 1 or 2
  int frequency = 44100;
  std::vector<std::int16_t> samples;  // interleaved
  std::int64_t loop_start = 0;        // the frame from which it is repeated
};

// Decodes a whole OGG, WAV, MP3 or tracker module at once; none, with the error, when that can't be done.
std::shared_ptr<SoundData> decode_sound(std::string content, std::string& error);

inline constexpr int voice_count = 32;
inline constexpr int output_frequency = 44100;  // stereo

// A voice plays one sound. It stops by itself at the sound's end.
class Voice {
 public:
  virtual ~Voice() = default;        // stops and frees the voice
  virtual void play(bool loop) = 0;  // from the start
  virtual void stop() = 0;
  virtual bool playing() const = 0;
  virtual void set_volume(int hundredths_db) = 0;  // -10000 (silence) to 0
  virtual void set_pan(int hundredths_db) = 0;     // -10000 (left alone) to 10000 (right alone)
  virtual void set_frequency(int hertz) = 0;       // 100 to 100000; 0: the sound's own
};

// Music, decoded while it plays: OGG, WAV, MP3 or a tracker module.
class MusicStream {
 public:
  virtual ~MusicStream() = default;
  virtual void play(bool loop) = 0;  // goes on where it was paused; from the start when it had ended
  virtual void pause() = 0;
  virtual bool playing() const = 0;
  virtual void set_volume(double volume) = 0;  // 1: as recorded
  // In bytes of the file's samples, decoded to 16 bits. False past the end; the position then stays.
  virtual bool seek(std::int64_t position) = 0;

  // A tracker module is played by its list of patterns.
  virtual bool is_module() const = 0;
  virtual bool seek_pattern(int order) = 0;
};

enum class SoundOutput { device, memory };

class Mixer {
 public:
  static std::unique_ptr<Mixer> open(SoundOutput output = SoundOutput::device);
  virtual ~Mixer() = default;

  // False when there is no sound card, or it was lost.
  virtual bool audible() const = 0;
  // None when all voices are taken, or the data has no sensible format.
  virtual std::unique_ptr<Voice> create_voice(std::shared_ptr<const SoundData> sound) = 0;
  // `content` is the whole file; none, with the error, when it can't be decoded.
  virtual std::unique_ptr<MusicStream> open_music(std::string content, std::string& error) = 0;
  virtual std::unique_ptr<MusicStream> open_music(std::shared_ptr<const SoundData> sound) = 0;
  virtual void set_master_volume(double volume) = 0;  // 0 to 1, this program's own output only

  // The next frames of the output, interleaved stereo. For SoundOutput::memory alone.
  virtual void render(std::span<std::int16_t> out) = 0;
};

}  // namespace platform
