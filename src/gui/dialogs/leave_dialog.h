#pragma once

namespace zarno::game::gui {

class BasicScreen;

// Between two levels: the player goes on, sets the options or leaves the screen for the main menu.
void ask_whether_to_leave(BasicScreen& screen);

}  // namespace zarno::game::gui
