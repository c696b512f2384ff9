#pragma once

#include "lib/interned_string.h"

namespace zarno::game::core {

class Session;

// How everything stood for the player when he began a level: what he had, and his other saved levels. It lies
// in his folder until the level is begun anew or taken back.
void save_restart_point(Session& session, InternedString level);

// Takes the level back. What the tutor has taught him meanwhile he still knows. Without such a point nothing
// happens.
void restore_restart_point(Session& session, InternedString level);

}  // namespace zarno::game::core
