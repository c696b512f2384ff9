#pragma once

namespace zarno::game::gui {

// Makes the screens' classes known that files can hold. Called when the program starts.
void register_saved_classes();

}  // namespace zarno::game::gui
