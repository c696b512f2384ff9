/*
 * Ties each setting to its path in the configuration, with a value to fall back on.
 */
#include "core/config.h"

namespace zarno::game::core::config {

using vantel::ConfigValueReadOnly;

const ConfigValueReadOnly<std::string> levels_folder("levels/@dir", "data/logic/levels");
const ConfigValueReadOnly<bool> score_initial_infinity("debug/@score_initial_infinity", false);

}  // namespace zarno::game::core::config
