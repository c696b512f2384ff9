#pragma once

#include <SDL.h>

#include "platform/sound/mix.h"

namespace platform {

// The sound card, which plays the mix. Where there is none, a silent one takes its place and keeps the time;
// the same happens to a card that is pulled out.
class SoundDevice {
 public:
  explicit SoundDevice(Mix& mix);
  SoundDevice(const SoundDevice&) = delete;
  SoundDevice& operator=(const SoundDevice&) = delete;
  ~SoundDevice();

  bool audible() const;

 private:
  bool open(Mix& mix);

  SDL_AudioDeviceID device_ = 0;
};

}  // namespace platform
