#pragma once

#include "framework/sound/music_interface.h"
#include "framework/sound/sound_manager.h"

namespace Plim {

enum class Silence { player, program };

// How loud music and effects are, 0 to 1, and who has silenced them. The program silences itself while nobody
// looks; the levels are kept meanwhile.
class SoundLevels {
 public:
  SoundLevels(SoundManager& effects, MusicInterface& music);

  double GetMusicLevel() const { return music_level_; }
  double GetEffectsLevel() const { return effects_level_; }
  void SetMusicLevel(double level);
  void SetEffectsLevel(double level);

  bool IsSilenced(Silence by) const { return Count(by) > 0; }
  bool IsSilenced() const { return IsSilenced(Silence::player) || IsSilenced(Silence::program); }
  // Each push needs its pop.
  void PushSilence(Silence by);
  void PopSilence(Silence by);

 private:
  int Count(Silence by) const { return by == Silence::player ? by_player_ : by_program_; }
  int& Count(Silence by) { return by == Silence::player ? by_player_ : by_program_; }
  void Apply();

  SoundManager& effects_;
  MusicInterface& music_;
  double music_level_ = 0.85;
  double effects_level_ = 0.85;
  int by_player_ = 0;
  int by_program_ = 0;
};

}  // namespace Plim
