#pragma once

#include <cstdint>

namespace Plim {

// The pixels of a picture as the triangle rasteriser reads them.
struct PixelTexture {
  const std::uint32_t* pixels = nullptr;  // ARGB, width words a row
  int width = 0;
  int height = 0;
  bool has_transparency = false;   // some pixel has alpha 0
  bool has_partial_alpha = false;  // some pixel has an alpha between 0 and 255
};

}  // namespace Plim
