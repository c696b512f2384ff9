#pragma once

// One function for each kind of picture file. They take the whole file and throw a std::runtime_error that
// says what is wrong with it.

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace ImageLib {

struct Decoded {
  int width = 0;
  int height = 0;
  std::vector<std::uint32_t> pixels;  // ARGB
};

Decoded DecodePng(std::string_view file);
Decoded DecodeJpeg(std::string_view file);
Decoded DecodeGif(std::string_view file);
Decoded DecodeTga(std::string_view file);
Decoded DecodeJ2k(std::string_view file);

// A transparent picture of this size, to be filled from the file. Refuses sizes that no picture of the game
// has or that a file of this length can't hold.
Decoded Blank(std::int64_t width, std::int64_t height, std::string_view file);

}  // namespace ImageLib
