/*
 * Decodes Ogg Vorbis with libvorbisfile, which reads the content from a MemoryFile through
 * callbacks. open_ogg opens the stream and checks its format before it hands out the reader, so
 * the other methods can count on an open stream. read gathers the library's pieces until the
 * request is filled or the stream ends.
 */
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include "platform/sound/frame_reader.h"
#include "platform/sound/memory_file.h"

namespace platform {
namespace {

// These follow fread, fseek and ftell: read counts items and not bytes, hence the division and its
// guard against size 0, and seek gives 0 and not the new position. There is no close callback, as
// the reader owns the content.
constexpr ov_callbacks memory_callbacks = {
    [](void* out, std::size_t size, std::size_t count, void* file) {
      return size == 0 ? 0 : static_cast<MemoryFile*>(file)->read(out, size * count) / size;
    },
    [](void* file, ogg_int64_t offset, int origin) {
      return static_cast<MemoryFile*>(file)->seek(offset, origin) < 0 ? -1 : 0;
    },
    nullptr, [](void* file) { return static_cast<long>(static_cast<MemoryFile*>(file)->tell()); }};

class OggReader : public FrameReader {
 public:
  explicit OggReader(std::string content) : file_(std::move(content)) {}
  // The open stream holds the address of file_, so a copy would read through the wrong object.
  OggReader(const OggReader&) = delete;
  OggReader& operator=(const OggReader&) = delete;
  ~OggReader() override {
    if (open_) ov_clear(&stream_);
  }

  bool open() {
    open_ = ov_open_callbacks(&file_, &stream_, nullptr, 0, memory_callbacks) == 0;
    return open_;
  }

  int channels() const override { return info().channels; }
  int frequency() const override { return static_cast<int>(info().rate); }

  std::size_t read(std::span<Frame> out) override {
    std::size_t count = 0;
    while (count < out.size()) {
      float** samples = nullptr;
      int link = 0;
      const long decoded = ov_read_float(&stream_, &samples, static_cast<int>(out.size() - count), &link);
      if (decoded == OV_HOLE) continue;  // a damaged page; what follows can be played
      if (decoded <= 0) break;
      const float* left = samples[0];
      // A chained file can change its channels from link to link, so the link that these samples
      // came from is asked. A mono link goes to both sides.
      const float* right = samples[ov_info(&stream_, link)->channels > 1 ? 1 : 0];
      for (long i = 0; i < decoded; ++i) out[count++] = {left[i], right[i]};
    }
    return count;
  }

  bool seek(std::int64_t frame) override {
    // A failed ov_pcm_total is negative and refuses every frame.
    return frame >= 0 && frame <= ov_pcm_total(&stream_, -1) && ov_pcm_seek(&stream_, frame) == 0;
  }

 private:
  const vorbis_info& info() const { return *ov_info(&stream_, 0); }

  MemoryFile file_;
  // Mutable because ov_info takes a pointer to a non-const stream, even from the const info().
  mutable OggVorbis_File stream_{};
  bool open_ = false;
};

}  // namespace

std::unique_ptr<FrameReader> open_ogg(std::string content, std::string& error) {
  auto reader = std::make_unique<OggReader>(std::move(content));
  if (!reader->open()) {
    error = "it is no whole OGG file";
    return nullptr;
  }
  if (reader->channels() > 2 || reader->frequency() < 1) {
    error = "it isn't mono or stereo sound";
    return nullptr;
  }
  return reader;
}

}  // namespace platform
