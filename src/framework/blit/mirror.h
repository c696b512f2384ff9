#pragma once

#include <cstdint>

namespace Plim::blit {

// Left becomes right, top becomes bottom, or both.
void Mirror(std::uint32_t* pixels, int width, int height, bool horizontally, bool vertically);

}  // namespace Plim::blit
