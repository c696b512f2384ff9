#pragma once

#include <string>

namespace zarno::vantel {

// Plays a sound by the name of its file, with or without an extension. Gives a number for stop_sound, 0 when
// nothing plays.
int play_sound(const std::string& name, bool looped = false);
// One of "name_0", "name_1" and so on by chance, up to the first that is missing; without any the sound of
// the name itself, if there is one.
void play_random_variant(const std::string& name);
// Nothing when it has ended.
void stop_sound(int sound);

// How loud sounds and music are.
void volume_to_sound(int percent);
void volume_to_music(int percent);

}  // namespace zarno::vantel
