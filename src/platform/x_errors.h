#pragma once

namespace platform {

// By default the X library ends the program at any refused request, even one for a window that has just been
// closed. After this call such a request is without effect.
void survive_x_errors();

}  // namespace platform
