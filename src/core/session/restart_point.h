#pragma once

#include "lib/interned_string.h"

namespace zarno::io {
class IStream;
}

namespace zarno::game::core {

class Session;

// What the player had when he began a level. It lies in his folder until the level is begun anew or taken
// back.
void save_restart_point(Session& session, InternedString level);

// He goes on with the level; `saved` has what he was when he left it. What he has won and bought elsewhere
// since then stays his when the level is taken back. False when it already was, and the program ended before
// the saved file was deleted.
bool follow_restart_point(Session& session, InternedString level, io::IStream& saved);

// He plays the level and goes back to what he was in it when that was saved. The rest of the campaign stays
// as it is.
void go_back(Session& session, io::IStream& saved);

// Takes the level back, but for its saved file. What the tutor has taught him meanwhile he still knows.
// Without such a point nothing happens.
void restore_restart_point(Session& session, InternedString level);

}  // namespace zarno::game::core
