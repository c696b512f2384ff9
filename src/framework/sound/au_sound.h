#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/sound.h"

namespace Plim {

// Decodes an AU file of 8 bits, mu-law or linear; none, with the error, when it is another or damaged.
std::shared_ptr<platform::SoundData> DecodeAu(std::string_view content, std::string& error);

}  // namespace Plim
