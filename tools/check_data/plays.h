#pragma once

#include <cstdint>

#include "check_data/problems.h"

namespace zarno::game {

namespace core {
class Session;
}

// A new player wins the campaign from its first level to the last with clicks on what he sees. What he can't
// win, or has to find though hardly anything of it is seen, is a problem.
void play_campaign(core::Session& session, std::uint32_t seed, Problems& problems);

}  // namespace zarno::game
