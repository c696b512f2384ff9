/*
 * Gives code that calls SDL itself the SDL_Window of a Window.
 */
#pragma once

#include <SDL.h>

namespace platform {

class Window;

SDL_Window* sdl_window(Window& window);

}  // namespace platform
