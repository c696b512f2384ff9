#pragma once

// They give the whole file, or throw a std::runtime_error that says why there is none.

#include <cstdint>
#include <string>

namespace ImageLib {

std::string EncodePng(const std::uint32_t* pixels, int width, int height);
std::string EncodeJpeg(const std::uint32_t* pixels, int width, int height);

}  // namespace ImageLib
