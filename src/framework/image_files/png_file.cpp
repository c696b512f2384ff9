/*
 * Reads and writes PNG files in memory through libpng's simplified interface, which reports
 * failure by its return value and a message. Both ways use the BGRA byte order, an ARGB word on a
 * little-endian machine.
 */
#include <png.h>

#include "framework/image_files/decoders.h"
#include "framework/image_files/encoders.h"

namespace ImageLib {

namespace {

struct PngImage : png_image {
  // The library refuses a struct whose version isn't set; the other fields have to start at zero.
  PngImage() : png_image{} { version = PNG_IMAGE_VERSION; }
  ~PngImage() { png_image_free(this); }
  PngImage(const PngImage&) = delete;
  PngImage& operator=(const PngImage&) = delete;
};

}  // namespace

Decoded DecodePng(std::string_view file) {
  PngImage png;
  if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
    throw std::runtime_error(png.message);
  // The size is known once the header is read, and the pixels are unpacked only after Blank has
  // accepted it.
  Decoded decoded = Blank(png.width, png.height, file);
  png.format = PNG_FORMAT_BGRA;
  if (!png_image_finish_read(&png, nullptr, decoded.pixels.data(), 0, nullptr))
    throw std::runtime_error(png.message);
  return decoded;
}

std::string EncodePng(const std::uint32_t* pixels, int width, int height) {
  PngImage png;
  png.width = static_cast<png_uint_32>(width);
  png.height = static_cast<png_uint_32>(height);
  png.format = PNG_FORMAT_BGRA;
  // This is an upper bound; writing replaces it with the true size, to which the string is then
  // cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string file(size, '\0');
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, pixels, 0, nullptr)) {
    throw std::runtime_error(png.message);
  }
  file.resize(size);
  return file;
}

}  // namespace ImageLib
