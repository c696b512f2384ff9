#pragma once

struct SDL_Window;

namespace platform {

// Gives the window the place and size that SDL believes it has. With a window manager that is its work;
// without one nobody else does it.
void place_without_window_manager(SDL_Window* window);

// Whether the desktop's screen saver hides everything; false where that can't be told.
bool screen_saver_runs(SDL_Window* window);

}  // namespace platform
