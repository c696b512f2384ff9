#pragma once

namespace zarno::game::logic {

// Makes the classes of the level and the rules known to the files that hold them. Called when the program
// starts.
void register_saved_classes();

}  // namespace zarno::game::logic
