#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "platform/sound.h"

namespace Plim {

// In the order in which they are looked for.
inline constexpr std::array<std::string_view, 4> sound_extensions{".wav", ".ogg", ".au", ".mp3"};

// The name by which a sound is loaded: without one of these extensions.
std::string SoundName(const std::string& file);

// Loads the sound of this name, which has no extension. What had to be decoded is kept
// as a wave file in "cached/" below the data folder, and read from there until its source changes. None when
// there is no such file; one that is damaged is logged.
std::shared_ptr<const platform::SoundData> LoadSoundFile(const std::string& name,
                                                         const std::string& data_folder);

}  // namespace Plim
