#pragma once

#include <array>
#include <memory>
#include <span>

#include "platform/sound/frame_reader.h"

namespace platform {

// Loudness on both sides, and the way it changes: within some milliseconds, so that nothing clicks.
class Fader {
 public:
  void set(Frame target) { target_ = target; }
  void settle() { current_ = target_; }
  Frame next();

 private:
  Frame current_{1, 1};
  Frame target_{1, 1};
};

// Plays what a reader gives into the mix, at any speed and loudness. The mixer locks around every call.
class Player {
 public:
  // `tail` takes over the last level of a sound that is cut off; the mixer lets it die away.
  Player(std::unique_ptr<FrameReader> reader, Frame& tail);

  void play(bool loop);  // goes on where it was stopped; a sound that ended is back at its start
  void stop();
  bool playing() const { return playing_; }
  bool seek(std::int64_t frame);
  bool seek_pattern(int order);
  void set_gain(Frame gain) { fader_.set(gain); }
  void set_frequency(int hertz);
  const FrameReader& reader() const { return *reader_; }

  // Adds the next frames to those in `out`.
  void mix(std::span<Frame> out);

 private:
  void forget_input();
  bool provide_input();

  std::unique_ptr<FrameReader> reader_;
  Frame& tail_;
  Frame last_;
  Fader fader_;
  double step_ = 1;
  bool playing_ = false;
  bool looping_ = false;

  // A stretch of the sound around the playing position; silence follows what was read.
  std::array<Frame, 1024> input_;
  std::size_t filled_ = 0;
  double position_ = 0;
  bool at_end_ = false;  // nothing follows what is in the input
};

}  // namespace platform
