#pragma once

#include <string>

#include "check_data/problems.h"

namespace zarno::game {

namespace core {
class Session;
}

// Whether everything is there that the catalogue, the levels and the campaign name: pictures, sounds, music,
// what is spoken, and the texts of the skin's language.
void check_references(core::Session& session, const std::string& language, Problems& problems);

}  // namespace zarno::game
