#pragma once

#include <SDL.h>

namespace platform {

// The code of keys.h for a key as SDL reports it; 0 for a key that has none.
int key_code(const SDL_Keysym& key);

}  // namespace platform
