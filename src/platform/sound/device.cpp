/*
 * Opens an SDL audio device whose callback renders the Mix on SDL's audio thread. When that fails,
 * it opens SDL's dummy driver instead, so that the callback still runs. The callback holds the Mix
 * by address, so the Mix must outlive the device.
 */
#include "platform/sound/device.h"

#include <string_view>

namespace platform {

SoundDevice::SoundDevice(Mix& mix) {
  if (open(mix)) return;
  // SDL picks its driver when the audio subsystem starts, so the hint has to stand before open and
  // can go after it.
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
  open(mix);
  SDL_ResetHint(SDL_HINT_AUDIODRIVER);
}

SoundDevice::~SoundDevice() {
  if (device_ == 0) return;
  SDL_CloseAudioDevice(device_);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool SoundDevice::audible() const {
  return device_ != 0 && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_PLAYING &&
         std::string_view(SDL_GetCurrentAudioDriver()) != "dummy";
}

bool SoundDevice::open(Mix& mix) {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  SDL_AudioSpec format{};
  format.freq = output_frequency;
  format.format = AUDIO_S16SYS;
  format.channels = 2;
  format.samples = 1024;
  format.userdata = &mix;
  // SDL gives the size in bytes: 1024 stereo frames come as 4096, which makes 2048 samples.
  format.callback = [](void* user, Uint8* out, int size) {
    static_cast<Mix*>(user)->render(
        {reinterpret_cast<std::int16_t*>(out), static_cast<std::size_t>(size) / sizeof(std::int16_t)});
  };
  device_ = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
  if (device_ == 0) {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
  }
  SDL_PauseAudioDevice(device_, 0);
  return true;
}

}  // namespace platform
