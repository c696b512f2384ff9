#include "vantel/sound/sounds.h"

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <string_view>

#include "framework/app/plim_app_base.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "platform/files.h"
#include "platform/text.h"

namespace zarno::vantel {
namespace {

constexpr std::array<std::string_view, 3> extensions{".wav", ".ogg", ".au"};

std::map<int, std::shared_ptr<Plim::SoundInstance>> playing;
int last_sound = 0;

std::string bare_name(const std::string& file) {
  std::string name = platform::clean_name(file);
  const std::string folded = platform::fold_case(name);
  for (const std::string_view extension : extensions) {
    if (folded.ends_with(extension)) name.resize(name.size() - extension.size());
  }
  return name;
}

// A place for the sound that somebody has yet to make.
void write_silence(const std::string& name) {
  using namespace std::string_view_literals;
  const auto exists = [&](std::string_view extension) {
    return Plim::PakFileExists(name + std::string(extension));
  };
  if (std::ranges::any_of(extensions, exists)) return;
  constexpr std::string_view silence =
      "RIFF\x28\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x22\x56\0\0\x44\xAC\0\0\x02\0\x10\0data\x04\0\0\0\0\0\0\0"sv;
  const bool written = platform::replace_file(name + ".wav", silence);
  log_error("There is no sound \"" + name + "\"" + (written ? "; a silent file stands in for it now" : ""));
}

}  // namespace

int play_sound(const std::string& file, bool looped) {
  std::erase_if(playing, [](const auto& sound) { return !sound.second->IsSounding(); });
  if (!Plim::gPlimAppBase) return 0;
  Plim::SoundManager& sounds = Plim::gPlimAppBase->Sounds();
  const std::string name = bare_name(file);
  const int id = sounds.LoadSoundByName(name);
  if (id < 0) {
    write_silence(name);
    return 0;
  }
  std::shared_ptr<Plim::SoundInstance> sound = sounds.CreatePlayback(id);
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
