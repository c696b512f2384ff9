#pragma once

// Listening to what a mixer renders.

#include <cmath>
#include <numbers>
#include <vector>

#include "platform/sound.h"

namespace sounds {

struct Side {
  double frequency = 0;  // of the tone, counted by its passages through zero
  double db = -100;      // loudness of a sine; 0 is full scale
};

struct Measured {
  Side left;
  Side right;
};

// Renders the next frames, then measures the last half of them.
inline Measured listen(platform::Mixer& mixer, int frames) {
  std::vector<std::int16_t> out(2 * frames);
  mixer.render(out);
  const auto measure = [&](int side) {
    const int first = frames / 2;
    double energy = 0;
    std::vector<double> passages;
    for (int i = first; i < frames; ++i) {
      const double before = out[2 * i - 2 + side];
      const double now = out[2 * i + side];
      energy += now * now;
      if (before < 0 && now >= 0) passages.push_back(i - now / (now - before));
    }
    Side result;
    if (passages.size() > 1) {
      result.frequency = static_cast<double>(passages.size() - 1) * platform::output_frequency /
                         (passages.back() - passages.front());
    }
    const double amplitude = std::sqrt(2 * energy / (frames - first)) / 32768;
    if (amplitude > 1e-5) result.db = 20 * std::log10(amplitude);
    return result;
  };
  return {measure(0), measure(1)};
}

inline platform::SoundData tone(double hertz, int frequency, int frames, double db = -6) {
  platform::SoundData sound{1, frequency, {}};
  const double amplitude = 32767 * std::pow(10, db / 20);
  for (int i = 0; i < frames; ++i) {
    const double angle = 2 * std::numbers::pi * hertz * i / frequency;
    sound.samples.push_back(static_cast<std::int16_t>(std::lrint(amplitude * std::sin(angle))));
  }
  return sound;
}

}  // namespace sounds
