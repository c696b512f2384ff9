/*
 * Starts sounds by name and keeps them in `playing` under the number that stop_sound() takes.
 * Ended sounds leave the map at the next play_sound(), or when stopped by their number. The
 * volumes go to the levels of the application.
 */
#include "vantel/sound/sounds.h"

#include <algorithm>
#include <map>
#include <memory>

#include "framework/app/plim_app_base.h"
#include "framework/sound/sound_file.h"
#include "lib/pak.h"
#include "lib/random.h"

namespace zarno::vantel {
namespace {

std::map<int, std::shared_ptr<Plim::SoundInstance>> playing;
int last_sound = 0;

bool sound_exists(const std::string& name) {
  return std::ranges::any_of(Plim::sound_extensions, [&](std::string_view extension) {
    return Plim::PakFileExists(name + std::string(extension));
  });
}

}  // namespace

int play_sound(const std::string& file, bool looped) {
  std::erase_if(playing, [](const auto& sound) { return !sound.second->IsSounding(); });
  if (!Plim::gPlimAppBase) return 0;
  Plim::SoundManager& sounds = Plim::gPlimAppBase->Sounds();
  std::shared_ptr<Plim::SoundInstance> sound =
      sounds.CreatePlayback(sounds.LoadSoundByName(Plim::SoundName(file)));
  if (!sound || !sound->Start(looped, true)) return 0;
  // Counted up before use, so the first number is 1 and 0 stays free to mean that nothing plays.
  playing.emplace(++last_sound, std::move(sound));
  return last_sound;
}

void play_random_variant(const std::string& file) {
  const std::string name = Plim::SoundName(file);
  const auto variant = [&](int number) { return name + "_" + std::to_string(number); };
  // Counting ends at the first gap: with _0, _1 and _3 there, count is 2 and _3 is never chosen.
  int count = 0;
  while (sound_exists(variant(count))) ++count;
  if (count > 0) {
    play_sound(variant(random_number() % count));
  } else if (sound_exists(name)) {
    play_sound(name);
  }
}

void stop_sound(int sound) {
  // A number that is no longer in the map, or 0, does nothing.
  const auto found = playing.find(sound);
  if (found == playing.end()) return;
  found->second->Discard();
  playing.erase(found);
}

void volume_to_sound(int percent) {
  // 50 percent becomes 0.5. The application must exist by now.
  Plim::gPlimAppBase->Levels().SetEffectsLevel(percent * 0.01);
}

void volume_to_music(int percent) {
  Plim::gPlimAppBase->Levels().SetMusicLevel(percent * 0.01);
}

}  // namespace zarno::vantel
