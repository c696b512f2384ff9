/*
 * Chooses a decoder by a file's content and converts between 16-bit samples and float frames.
 * open_frame_reader checks two signatures, then asks libopenmpt, and leaves the rest to the MP3
 * decoder. A WAV file is decoded whole and then read through SoundDataReader, like other samples
 * in memory. decode_sound goes the other way and drains a reader into a SoundData.
 */
#include "platform/sound/frame_reader.h"

#include <algorithm>
#include <cmath>
#include <libopenmpt/libopenmpt.hpp>

#include "platform/wav.h"

namespace platform {
namespace {

class SoundDataReader : public FrameReader {
 public:
  // size_ counts frames: 88200 stereo samples make 44100. It depends on sound_ being declared
  // first, and on a sound with at least one channel, as it divides by their number.
  explicit SoundDataReader(std::shared_ptr<const SoundData> sound)
      : sound_(std::move(sound)), size_(sound_->samples.size() / channel_count()) {}

  int channels() const override { return sound_->channels; }
  int frequency() const override { return sound_->frequency; }
  std::int64_t loop_start() const override { return sound_->loop_start; }

  std::size_t read(std::span<Frame> out) override {
    // position_ never passes size_, which keeps this unsigned subtraction from wrapping.
    const std::size_t count = std::min(out.size(), size_ - position_);
    const std::int16_t* sample = sound_->samples.data() + position_ * channel_count();
    for (Frame& frame : out.first(count)) {
      frame.left = static_cast<float>(sample[0]) / 32768;
      // For mono the index is 0, so both sides get the same sample.
      frame.right = static_cast<float>(sample[channel_count() - 1]) / 32768;
      sample += channel_count();
    }
    position_ += count;
    return count;
  }

  bool seek(std::int64_t frame) override {
    // The place just behind the last frame is allowed; a read there gives 0 frames.
    if (frame < 0 || frame > static_cast<std::int64_t>(size_)) return false;
    position_ = static_cast<std::size_t>(frame);
    return true;
  }

 private:
  std::size_t channel_count() const { return static_cast<std::size_t>(sound_->channels); }

  std::shared_ptr<const SoundData> sound_;
  std::size_t size_;
  std::size_t position_ = 0;
};

std::unique_ptr<FrameReader> open_wav(const std::string& content, std::string& error) {
  const std::optional<WavFile> file = read_wav(content, error);
  if (!file) return nullptr;
  return read_sound_data(std::make_shared<SoundData>(
      SoundData{file->channels, file->frequency, wav_samples(file->data, file->bits)}));
}

// The probe sees the head of the file and is told the full size. Answers other than success, such
// as a wish for more data, count as no module.
bool looks_like_module(const std::string& content) {
  const std::size_t size = std::min(content.size(), openmpt::probe_file_header_get_recommended_size());
  return openmpt::probe_file_header(openmpt::probe_file_header_flags_default2,
                                    reinterpret_cast<const std::uint8_t*>(content.data()), size,
                                    content.size()) == openmpt::probe_file_header_result_success;
}

}  // namespace

std::unique_ptr<FrameReader> read_sound_data(std::shared_ptr<const SoundData> sound) {
  return std::make_unique<SoundDataReader>(std::move(sound));
}

std::unique_ptr<FrameReader> open_frame_reader(std::string content, std::string& error) {
  if (content.starts_with("RIFF")) return open_wav(content, error);
  if (content.starts_with("OggS")) return open_ogg(std::move(content), error);
  if (looks_like_module(content)) return open_module(std::move(content), error);
  // MP3 has no single signature to test for, so it comes last and its decoder does the refusing.
  return open_mp3(std::move(content), error);
}

std::shared_ptr<SoundData> decode_sound(std::string content, std::string& error) {
  const std::unique_ptr<FrameReader> reader = open_frame_reader(std::move(content), error);
  if (!reader) return nullptr;
  auto sound = std::make_shared<SoundData>(SoundData{reader->channels(), reader->frequency(), {}});
  const auto sample = [](float value) {
    // Full scale, 1.0, gives 32768, one more than a sample holds, and decoded peaks can lie higher
    // still. Clamping cuts them where a plain cast would wrap to the other sign.
    return static_cast<std::int16_t>(std::clamp(std::lrint(value * 32768), -32768L, 32767L));
  };
  std::vector<Frame> frames(4096);
  // A short read marks the end. A sound of exactly 4096 frames therefore takes a second, empty
  // read.
  for (std::size_t count = frames.size(); count == frames.size();) {
    count = reader->read(frames);
    for (const Frame& frame : std::span(frames).first(count)) {
      sound->samples.push_back(sample(frame.left));
      if (sound->channels == 2) sound->samples.push_back(sample(frame.right));
    }
  }
  return sound;
}

}  // namespace platform
