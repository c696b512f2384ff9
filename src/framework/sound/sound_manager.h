#pragma once

#include <array>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "framework/sound/sound_instance.h"
#include "platform/sound.h"

namespace Plim {

// The short sounds of the game. Each is loaded whole under an id, and any number of them can sound at once,
// up to the mixer's voices. Without a mixer every sound loads and plays, silently.
class SoundManager {
 public:
  static constexpr int sound_count = 256;

  // The mixer must live longer. Decoded sounds are kept below `data_folder`; empty: the current folder.
  SoundManager(platform::Mixer* mixer, std::string data_folder);
  SoundManager(const SoundManager&) = delete;
  SoundManager& operator=(const SoundManager&) = delete;
  ~SoundManager();

  bool HasSoundDevice() const;

  // Names have no extension. The id under which the sound is loaded already, or a free one; -1 when there is
  // no room or no such sound, which is then never looked for again.
  int LoadSoundByName(const std::string& name);
  bool LoadSoundIntoId(int id, const std::string& name);
  int FindFreeSoundId() const;
  int CountLoadedSounds() const;
  void DropSound(int id);
  void DropAllSounds();

  // For the playbacks that are created from now on.
  bool SetIdGain(int id, double gain);
  bool SetIdBalance(int id, int balance);

  // None when the id holds no sound or everything that can sound does. A playback that is finished falls
  // silent for good, however long its caller keeps it.
  std::shared_ptr<SoundInstance> CreatePlayback(int id);
  void HaltAllPlaybacks();
  void DropAllPlaybacks();

  void SetEffectsGain(double gain);
  // Loudness of everything the program plays, music too.
  double GetMixerLevel() const { return mixer_level_; }
  void SetMixerLevel(double level);

 private:
  struct Sound {
    std::string name;
    std::shared_ptr<const platform::SoundData> data;
    double gain = 1;
    int balance = 0;
  };

  static bool IsId(int id) { return id >= 0 && id < sound_count; }

  platform::Mixer* mixer_;
  std::string data_folder_;
  std::array<Sound, sound_count> sounds_;
  std::set<std::string> missing_;
  std::vector<std::shared_ptr<SoundInstance>> playbacks_;
  double effects_gain_ = 1;
  double mixer_level_ = 1;
};

}  // namespace Plim
