/*
 * Plays tracker modules through libopenmpt, rendered at output_frequency, so frames and seconds
 * convert by that one rate. The library throws on content it can't load, which open_module turns
 * into an error text and no reader.
 */
#include <libopenmpt/libopenmpt.hpp>
#include <ostream>

#include "platform/sound/frame_reader.h"

namespace platform {
namespace {

std::ostream& no_log() {
  // A stream without a buffer drops whatever the library logs.
  static std::ostream stream(nullptr);
  return stream;
}

class ModuleReader : public FrameReader {
 public:
  explicit ModuleReader(const std::string& content) : module_(content.data(), content.size(), no_log()) {}

  int channels() const override { return 2; }
  int frequency() const override { return output_frequency; }

  std::size_t read(std::span<Frame> out) override {
    // A Frame is two floats, left and then right, which is the interleaved layout the library
    // writes.
    return module_.read_interleaved_stereo(output_frequency, out.size(), &out.data()->left);
  }

  bool seek(std::int64_t frame) override {
    const double seconds = static_cast<double>(frame) / output_frequency;
    // One second in is frame 44100; a place behind the module's length is refused before the
    // position changes.
    if (frame < 0 || seconds > module_.get_duration_seconds()) return false;
    module_.set_position_seconds(seconds);
    return true;
  }

  bool is_module() const override { return true; }

  bool seek_pattern(int order) override {
    if (order < 0 || order >= module_.get_num_orders()) return false;
    module_.set_position_order_row(order, 0);
    return true;
  }

 private:
  openmpt::module module_;
};

}  // namespace

std::unique_ptr<FrameReader> open_module(std::string content, std::string& error) {
  try {
    return std::make_unique<ModuleReader>(content);
  } catch (const openmpt::exception& failure) {
    error = failure.what();
    return nullptr;
  }
}

}  // namespace platform
