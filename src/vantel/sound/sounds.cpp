#include "vantel/sound/sounds.h"

#include <map>
#include <memory>

#include "framework/app/plim_app_base.h"
#include "framework/sound/sound_file.h"

namespace zarno::vantel {
namespace {

std::map<int, std::shared_ptr<Plim::SoundInstance>> playing;
int last_sound = 0;

}  // namespace

int play_sound(const std::string& file, bool looped) {
  std::erase_if(playing, [](const auto& sound) { return !sound.second->IsSounding(); });
  if (!Plim::gPlimAppBase) return 0;
  Plim::SoundManager& sounds = Plim::gPlimAppBase->Sounds();
  std::shared_ptr<Plim::SoundInstance> sound =
      sounds.CreatePlayback(sounds.LoadSoundByName(Plim::SoundName(file)));
  if (!sound || !sound->Start(looped, true)) return 0;
  playing.emplace(++last_sound, std::move(sound));
  return last_sound;
}

void stop_sound(int sound) {
  const auto found = playing.find(sound);
  if (found == playing.end()) return;
  found->second->Discard();
  playing.erase(found);
}

void volume_to_sound(int percent) {
  Plim::gPlimAppBase->Levels().SetEffectsLevel(percent * 0.01);
}

void volume_to_music(int percent) {
  Plim::gPlimAppBase->Levels().SetMusicLevel(percent * 0.01);
}

}  // namespace zarno::vantel
