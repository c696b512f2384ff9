#pragma once

#include <memory>
#include <string>

#include "platform/sound.h"

namespace Plim {

// Loads the sound of this name, which has no extension: a WAV, OGG or AU file. What had to be decoded is kept
// as a wave file in "cached/" below the data folder, and read from there until its source changes. None when
// there is no such file; one that is damaged is logged.
std::shared_ptr<const platform::SoundData> LoadSoundFile(const std::string& name,
                                                         const std::string& data_folder);

}  // namespace Plim
