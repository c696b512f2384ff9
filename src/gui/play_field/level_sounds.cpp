/*
 * Plays a level's surrounding sounds from an XML list. start() sets the looped ones going and
 * gives each of the others a random time on the game's clock, which update() checks and renews.
 * stop() ends the loops and empties the list, so start() can be called again.
 */
#include "gui/play_field/level_sounds.h"

#include "lib/math/geometry.h"
#include "lib/math/pair_text.h"
#include "lib/random.h"
#include "lib/xml/xml_reader.h"
#include "logic/game/game.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {

void LevelSounds::start(const std::string& description, const std::string& ambience) {
  stop();
  // When read() returns false it has added nothing, so the two files don't mix.
  if (!read(description)) read(ambience);
  for (Sound& sound : sounds_) {
    if (sound.looped) {
      sound.playing = vantel::play_sound("data/sound/game/amb/" + sound.name, true);
    } else {
      sound.next_time = game_.play_time() + random_between(sound.interval_min, sound.interval_max);
    }
  }
}

bool LevelSounds::read(const std::string& file) {
  vantel::XmlReader reader;
  if (file.empty() || !reader.load(file)) return false;
  for (int i = 0;; ++i) {
    const std::string node = "sounds/sound" + std::to_string(i);
    const std::string name = node + "/@fname", looped = node + "/@looped",
                      interval = node + "/@time_interval";
    // The numbering must have no gaps: with sound0, sound1 and sound3, the last isn't read. A
    // looped sound needs its interval too.
    if (!reader.exists(name) || !reader.exists(looped) || !reader.exists(interval)) break;
    const auto [from, to] = pair_from_text<math::Vector2<float>>(reader.text(interval));
    sounds_.push_back({std::string(reader.text(name)), reader.get(looped, false), from, to});
  }
  return !sounds_.empty();
}

void LevelSounds::stop() {
  for (const Sound& sound : sounds_) {
    if (sound.playing) vantel::stop_sound(sound.playing);
  }
  sounds_.clear();
}

void LevelSounds::update() {
  for (Sound& sound : sounds_) {
    if (sound.looped || game_.play_time() < sound.next_time) continue;
    vantel::play_sound("data/sound/game/amb/" + sound.name);
    // Counted from now, not from the time that was due: at 20, an interval of 5 to 15 gives 25 to
    // 35.
    sound.next_time = game_.play_time() + random_between(sound.interval_min, sound.interval_max);
  }
}

}  // namespace zarno::game::gui
