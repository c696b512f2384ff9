/*
 * Holds the loaded sounds in a fixed table and makes playbacks from them. A sound's gain and
 * balance are copied into a playback when it is created, while the effects gain also reaches those
 * that exist already. The manager shares each playback with its caller, and finished ones are
 * cleared out when the next is created.
 */
#include "framework/sound/sound_manager.h"

#include <algorithm>

#include "framework/sound/sound_file.h"
#include "lib/log.h"

namespace Plim {

SoundManager::SoundManager(platform::Mixer* mixer, std::string data_folder)
    : mixer_(mixer), data_folder_(std::move(data_folder)) {}

SoundManager::~SoundManager() {
  // Callers may still hold playbacks; discarding them gives up their voices now, while the mixer
  // must still exist.
  DropAllPlaybacks();
}

bool SoundManager::HasSoundDevice() const {
  return mixer_ && mixer_->audible();
}

int SoundManager::LoadSoundByName(const std::string& name) {
  int free_id = -1;
  // The whole table is searched, because the name may be loaded behind a free id. The last free id
  // wins, so an empty table gives 255, whereas FindFreeSoundId gives the lowest.
  for (int id = 0; id < sound_count; ++id) {
    if (!sounds_[id].data) {
      free_id = id;
    } else if (sounds_[id].name == name) {
      return id;
    }
  }
  if (free_id < 0 || missing_.contains(name)) return -1;
  if (LoadSoundIntoId(free_id, name)) return free_id;
  missing_.insert(name);
  zarno::log_error("The sound \"" + name + "\" can't be played");
  return -1;
}

bool SoundManager::LoadSoundIntoId(int id, const std::string& name) {
  if (!IsId(id)) return false;
  // The old sound goes first, so a failed load leaves the id empty. Its gain and balance stay and
  // apply to the next sound.
  DropSound(id);
  // Without a mixer the id stays empty, and later loads can be given the same one.
  if (!mixer_) return true;
  sounds_[id].data = LoadSoundFile(name, data_folder_);
  if (!sounds_[id].data) return false;
  sounds_[id].name = name;
  return true;
}

int SoundManager::FindFreeSoundId() const {
  const auto free = std::ranges::find(sounds_, nullptr, &Sound::data);
  return free == sounds_.end() ? -1 : static_cast<int>(free - sounds_.begin());
}

int SoundManager::CountLoadedSounds() const {
  return static_cast<int>(
      std::ranges::count_if(sounds_, [](const Sound& sound) { return sound.data != nullptr; }));
}

void SoundManager::DropSound(int id) {
  if (!IsId(id)) return;
  sounds_[id].data.reset();
  sounds_[id].name.clear();
}

void SoundManager::DropAllSounds() {
  for (int id = 0; id < sound_count; ++id) DropSound(id);
}

bool SoundManager::SetIdGain(int id, double gain) {
  if (!IsId(id)) return false;
  sounds_[id].gain = gain;
  return true;
}

bool SoundManager::SetIdBalance(int id, int balance) {
  if (!IsId(id)) return false;
  sounds_[id].balance = balance;
  return true;
}

std::shared_ptr<SoundInstance> SoundManager::CreatePlayback(int id) {
  if (!IsId(id)) return nullptr;
  const Sound& sound = sounds_[id];
  if (mixer_ && !sound.data) return nullptr;
  // This has to come before the count: IsFinished discards ended playbacks that release
  // themselves, which frees their places. One started without automatic release keeps its place
  // until it is discarded, even if its caller has let go of it.
  std::erase_if(playbacks_, [](const auto& playback) { return playback->IsFinished(); });
  if (playbacks_.size() == platform::voice_count) return nullptr;

  std::unique_ptr<platform::Voice> voice;
  if (mixer_) {
    voice = mixer_->create_voice(sound.data);
    // The playback is still made, so the caller gets one that ends at once instead of none.
    if (!voice) zarno::log_error("No voice is left for the sound \"" + sound.name + "\"; it stays silent.");
  }
  auto playback = std::make_shared<SoundInstance>(std::move(voice), sound.data ? sound.data->frequency : 0);
  playback->SetEffectsGain(effects_gain_);
  playback->SetBaseGain(sound.gain);
  playback->SetBaseBalance(sound.balance);
  playbacks_.push_back(playback);
  return playback;
}

void SoundManager::HaltAllPlaybacks() {
  for (const auto& playback : playbacks_) playback->HaltKeepingRelease();
}

void SoundManager::DropAllPlaybacks() {
  for (const auto& playback : playbacks_) playback->Discard();
  playbacks_.clear();
}

void SoundManager::SetEffectsGain(double gain) {
  effects_gain_ = gain;
  for (const auto& playback : playbacks_) playback->SetEffectsGain(gain);
}

void SoundManager::SetMixerLevel(double level) {
  // The limited level is what GetMixerLevel returns, with or without a mixer.
  mixer_level_ = std::clamp(level, 0.0, 1.0);
  if (mixer_) mixer_->set_master_volume(mixer_level_);
}

}  // namespace Plim
