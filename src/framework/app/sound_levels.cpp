/*
 * Keeps the wanted levels apart from the counted silences; after each change Apply sends both
 * outputs their level, or 0 while either count is above zero.
 */
#include "framework/app/sound_levels.h"

#include <algorithm>

namespace Plim {

SoundLevels::SoundLevels(SoundManager& effects, MusicInterface& music) : effects_(effects), music_(music) {
  Apply();
}

void SoundLevels::SetMusicLevel(double level) {
  music_level_ = std::clamp(level, 0.0, 1.0);
  Apply();
}

void SoundLevels::SetEffectsLevel(double level) {
  effects_level_ = std::clamp(level, 0.0, 1.0);
  Apply();
}

void SoundLevels::PushSilence(Silence by) {
  ++Count(by);
  Apply();
}

void SoundLevels::PopSilence(Silence by) {
  // A surplus pop is ignored, since a negative count would swallow the next push.
  if (Count(by) > 0) --Count(by);
  Apply();
}

void SoundLevels::Apply() {
  music_.SetMusicMasterLevel(IsSilenced() ? 0 : music_level_);
  effects_.SetEffectsGain(IsSilenced() ? 0 : effects_level_);
}

}  // namespace Plim
