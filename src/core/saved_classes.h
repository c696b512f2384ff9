#pragma once

namespace zarno::game::core {

// Makes the classes of the player's files known. Called when the program starts, before the profiles are
// read.
void register_saved_classes();

}  // namespace zarno::game::core
