/*
 * Decodes MP3 with mpg123, which reads the content from a MemoryFile through callbacks. open must
 * succeed before the other methods are used, and open_mp3 sees to that. The decoder is told to
 * give stereo floats whatever the file holds, so read can let it write straight into the frames.
 */
#include <mpg123.h>

#include "platform/sound/frame_reader.h"
#include "platform/sound/memory_file.h"

namespace platform {
namespace {

struct DeleteDecoder {
  void operator()(mpg123_handle* decoder) const { mpg123_delete(decoder); }
};

class Mp3Reader : public FrameReader {
 public:
  explicit Mp3Reader(std::string content) : file_(std::move(content)) {}

  bool open() {
    decoder_.reset(mpg123_new(nullptr, nullptr));
    mpg123_handle* decoder = decoder_.get();
    if (!decoder) return false;
    const auto read = [](void* file, void* out, std::size_t count) {
      return static_cast<ssize_t>(static_cast<MemoryFile*>(file)->read(out, count));
    };
    const auto seek = [](void* file, off_t offset, int origin) {
      return static_cast<off_t>(static_cast<MemoryFile*>(file)->seek(offset, origin));
    };
    constexpr long flags = MPG123_QUIET | MPG123_FORCE_FLOAT | MPG123_FORCE_STEREO;
    long frequency = 0;
    int channels = 0;
    int encoding = 0;
    mpg123_frameinfo info{};
    // The order matters: the callbacks must be in place before the handle is opened, and the
    // format is known only after that. The scan goes through the whole file, so that mpg123_length
    // is exact and not an estimate.
    if (mpg123_param(decoder, MPG123_ADD_FLAGS, flags, 0) != MPG123_OK ||
        mpg123_replace_reader_handle(decoder, read, seek, nullptr) != MPG123_OK ||
        mpg123_open_handle(decoder, &file_) != MPG123_OK ||
        mpg123_getformat(decoder, &frequency, &channels, &encoding) != MPG123_OK ||
        mpg123_info(decoder, &info) != MPG123_OK || mpg123_scan(decoder) != MPG123_OK) {
      return false;
    }
    frequency_ = static_cast<int>(frequency);
    // The decoder's own count is 2 because of the forced stereo, so the file's header has to tell
    // mono. MixerMusic::seek and decode_sound rely on the file's count.
    channels_ = info.mode == MPG123_M_MONO ? 1 : 2;
    return true;
  }

  int channels() const override { return channels_; }
  int frequency() const override { return frequency_; }

  std::size_t read(std::span<Frame> out) override {
    std::size_t bytes = 0;
    while (bytes < out.size_bytes()) {
      std::size_t decoded = 0;
      const int result = mpg123_read(decoder_.get(), reinterpret_cast<unsigned char*>(out.data()) + bytes,
                                     out.size_bytes() - bytes, &decoded);
      bytes += decoded;
      // A new format is just a notice, and reading goes on. Other results, the end of the file
      // among them, finish the read with what has been decoded.
      if (result != MPG123_OK && result != MPG123_NEW_FORMAT) break;
    }
    return bytes / sizeof(Frame);
  }

  bool seek(std::int64_t frame) override {
    // A failed mpg123_length is negative, so it refuses every frame.
    return frame >= 0 && frame <= mpg123_length(decoder_.get()) &&
           mpg123_seek(decoder_.get(), frame, SEEK_SET) >= 0;
  }

 private:
  // The decoder keeps this member's address, so the reader must stay in place after open. Declared
  // before decoder_, it also outlives it.
  MemoryFile file_;
  std::unique_ptr<mpg123_handle, DeleteDecoder> decoder_;
  int channels_ = 0;
  int frequency_ = 0;
};

}  // namespace

std::unique_ptr<FrameReader> open_mp3(std::string content, std::string& error) {
  auto reader = std::make_unique<Mp3Reader>(std::move(content));
  if (reader->open()) return reader;
  // open_frame_reader comes here last, so this message stands for all the formats.
  error = "no decoder knows it";
  return nullptr;
}

}  // namespace platform
