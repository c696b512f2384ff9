#pragma once

#include <string>

#include "lib/config/config_value.h"

// The program's settings that the player's session reads.
namespace zarno::game::core::config {

extern const vantel::ConfigValueReadOnly<std::string> levels_folder;  // the campaign's and its levels' files
extern const vantel::ConfigValueReadOnly<bool> score_initial_infinity;

}  // namespace zarno::game::core::config
