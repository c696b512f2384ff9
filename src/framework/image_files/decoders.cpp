/*
 * Checks the size a file claims before memory is taken for it, then gives zeroed pixels.
 */
#include "framework/image_files/decoders.h"

namespace ImageLib {

Decoded Blank(std::int64_t width, std::int64_t height, std::string_view file) {
  constexpr std::int64_t longest_side = 16384;
  constexpr std::int64_t most_pixels = 1 << 26;
  // The densest packing of the formats puts about 8000 pixels into a byte.
  constexpr std::int64_t most_in_byte = 10000;
  if (width < 1 || height < 1 || width > longest_side || height > longest_side ||
      width * height > most_pixels) {
    throw std::runtime_error("a picture can't be " + std::to_string(width) + " by " + std::to_string(height));
  }
  // The division rounds down: 100 by 99 pixels pass with any file, while 1000 by 1000 need at
  // least 100 bytes.
  if (width * height / most_in_byte > static_cast<std::int64_t>(file.size())) {
    throw std::runtime_error("the file is too short for its picture");
  }
  return {static_cast<int>(width), static_cast<int>(height), std::vector<std::uint32_t>(width * height)};
}

}  // namespace ImageLib
