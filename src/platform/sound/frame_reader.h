#pragma once

// Sound as the mixer reads it, whatever it is stored in.

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "platform/sound.h"

namespace platform {

// One moment of stereo sound; full scale is 1. Mono sound has the same on both sides.
struct Frame {
  float left = 0;
  float right = 0;
};

class FrameReader {
 public:
  virtual ~FrameReader() = default;
  virtual int channels() const = 0;
  virtual int frequency() const = 0;
  // Fewer frames than asked only at the end.
  virtual std::size_t read(std::span<Frame> out) = 0;
  // False past the end; the position then stays.
  virtual bool seek(std::int64_t frame) = 0;
  virtual std::int64_t loop_start() const { return 0; }
  virtual bool is_module() const { return false; }
  virtual bool seek_pattern(int /*order*/) { return false; }
};

// None, with the error, when the content can't be decoded.
std::unique_ptr<FrameReader> open_frame_reader(std::string content, std::string& error);

std::unique_ptr<FrameReader> read_sound_data(std::shared_ptr<const SoundData> sound);
std::unique_ptr<FrameReader> open_ogg(std::string content, std::string& error);
std::unique_ptr<FrameReader> open_mp3(std::string content, std::string& error);
std::unique_ptr<FrameReader> open_module(std::string content, std::string& error);

}  // namespace platform
