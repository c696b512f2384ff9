/*
 * Decodes JPEG 2000 pictures from memory with OpenJPEG. DecodeJ2k gives the library callbacks over
 * a MemoryFile, reads the header for the size, decodes, and then makes one ARGB word for each
 * point. Components may differ in size, depth and sign, so Sample brings their values to 0 to 255
 * before Argb combines them. Smart pointers hold the library's objects, so leaving by an exception
 * frees them too.
 */
#include <openjpeg.h>

#include <algorithm>
#include <cstring>
#include <memory>

#include "framework/image_files/decoders.h"

namespace ImageLib {

namespace {

// The callbacks keep `position` from passing the end of `content`, so the subtraction of the two
// can't wrap.
struct MemoryFile {
  std::string_view content;
  std::size_t position = 0;
};

// Makes a deleter from one of the library's free functions. As a type without data it adds nothing
// to the size of the pointer.
template <auto free>
struct Release {
  template <class Thing>
  void operator()(Thing* thing) const {
    free(thing);
  }
};
using Stream = std::unique_ptr<opj_stream_t, Release<opj_stream_destroy>>;
using Codec = std::unique_ptr<opj_codec_t, Release<opj_destroy_codec>>;
using Picture = std::unique_ptr<opj_image_t, Release<opj_image_destroy>>;

OPJ_SIZE_T Read(void* buffer, OPJ_SIZE_T count, void* user) {
  auto& file = *static_cast<MemoryFile*>(user);
  const std::size_t taken = std::min<std::size_t>(count, file.content.size() - file.position);
  // The library expects -1 at the end of the data; 0 wouldn't tell it to stop.
  if (taken == 0) return static_cast<OPJ_SIZE_T>(-1);
  std::memcpy(buffer, file.content.data() + file.position, taken);
  file.position += taken;
  return taken;
}

OPJ_OFF_T Skip(OPJ_OFF_T count, void* user) {
  auto& file = *static_cast<MemoryFile*>(user);
  // Steps backwards or past the end are refused and leave the position as it was.
  if (count < 0 || static_cast<std::size_t>(count) > file.content.size() - file.position) return -1;
  file.position += static_cast<std::size_t>(count);
  return count;
}

OPJ_BOOL Seek(OPJ_OFF_T position, void* user) {
  auto& file = *static_cast<MemoryFile*>(user);
  if (position < 0 || static_cast<std::size_t>(position) > file.content.size()) return OPJ_FALSE;
  file.position = static_cast<std::size_t>(position);
  return OPJ_TRUE;
}

Stream OpenStream(MemoryFile& file) {
  Stream stream(opj_stream_default_create(OPJ_TRUE));
  // Only the address is handed over, with no function to free it, so the MemoryFile has to outlive
  // the stream.
  opj_stream_set_user_data(stream.get(), &file, nullptr);
  // The library needs the length to know how many bytes are left, as it can't ask the callbacks.
  opj_stream_set_user_data_length(stream.get(), file.content.size());
  opj_stream_set_read_function(stream.get(), Read);
  opj_stream_set_skip_function(stream.get(), Skip);
  opj_stream_set_seek_function(stream.get(), Seek);
  return stream;
}

// A component's value at a point of the picture as 0 to 255. Colours may be stored at half the size.
int Sample(const opj_image_comp_t& component, int x, int y) {
  // With dx = 2 the points 4 and 5 both take column 2. The limit w - 1 holds the last points
  // inside when the component is narrower than the division suggests.
  const std::uint32_t column = std::min(x / component.dx, component.w - 1);
  const std::uint32_t row = std::min(y / component.dy, component.h - 1);
  // Signed values are moved up by half the range: with 8 bits, -128 to 127 become 0 to 255.
  const std::int64_t value = std::int64_t{component.data[std::size_t{row} * component.w + column]} +
                             (component.sgnd ? std::int64_t{1} << (component.prec - 1) : 0);
  const std::int64_t most = (std::int64_t{1} << component.prec) - 1;
  // With 5 bits `most` is 31, so 31 becomes 255 and 16 becomes 131.
  return static_cast<int>(std::clamp<std::int64_t>(value, 0, most) * 255 / most);
}

std::uint32_t Clamp(double value) {
  return static_cast<std::uint32_t>(std::clamp(value + 0.5, 0.0, 255.0));
}

// What the components make of one point. One or two of them are grey, with alpha behind it.
std::uint32_t Argb(const opj_image_t& image, int x, int y) {
  const std::uint32_t count = image.numcomps;
  const auto sample = [&](std::uint32_t number) { return Sample(image.comps[number], x, y); };
  const bool has_colors = count >= 3;
  const int first = sample(0);
  std::uint32_t red = first;
  std::uint32_t green = has_colors ? sample(1) : first;
  std::uint32_t blue = has_colors ? sample(2) : first;
  // Here the three samples are brightness and two colour differences centred on 128. When both
  // differences are 128, red, green and blue all equal the brightness.
  if (has_colors && image.color_space == OPJ_CLRSPC_SYCC) {
    const double cb = green - 128.0;
    const double cr = blue - 128.0;
    red = Clamp(first + 1.402 * cr);
    green = Clamp(first - 0.344136 * cb - 0.714136 * cr);
    blue = Clamp(first + 1.772 * cb);
  }
  const std::uint32_t alpha = count == 2 || count == 4 ? sample(count - 1) : 255;
  return alpha << 24 | red << 16 | green << 8 | blue;
}

// Sample depends on these limits: a width or height of 0 would wrap in w - 1, and a depth of 0
// would make it divide by 0.
bool IsWhole(const opj_image_comp_t& component) {
  return component.data && component.w > 0 && component.h > 0 && component.prec >= 1 && component.prec <= 31;
}

}  // namespace

Decoded DecodeJ2k(std::string_view file) {
  // A bare stream begins with its marker, a ".jp2" file with a box.
  const OPJ_CODEC_FORMAT format = file.starts_with("\xFF\x4F") ? OPJ_CODEC_J2K : OPJ_CODEC_JP2;
  MemoryFile memory{file};
  const Stream stream = OpenStream(memory);
  const Codec codec(opj_create_decompress(format));
  opj_dparameters_t parameters;
  opj_set_default_decoder_parameters(&parameters);
  opj_image_t* header = nullptr;
  if (!opj_setup_decoder(codec.get(), &parameters) || !opj_read_header(stream.get(), codec.get(), &header)) {
    throw std::runtime_error("no JPEG 2000 file");
  }
  const Picture image(header);
  // The size is the distance between two corners, as the picture needn't start at 0. In 64 bits a
  // reversed pair gives a negative number, which Blank refuses.
  Decoded decoded = Blank(std::int64_t{image->x1} - image->x0, std::int64_t{image->y1} - image->y0, file);
  if (!opj_decode(codec.get(), stream.get(), image.get()) || !opj_end_decompress(codec.get(), stream.get())) {
    throw std::runtime_error("damaged JPEG 2000 file");
  }
  if (image->numcomps == 0) throw std::runtime_error("no colours");
  // This has to come after decoding, since the components have no data before it.
  if (!std::all_of(image->comps, image->comps + image->numcomps, IsWhole))
    throw std::runtime_error("damaged JPEG 2000 file");
  auto pixel = decoded.pixels.begin();
  for (int y = 0; y < decoded.height; ++y) {
    for (int x = 0; x < decoded.width; ++x) *pixel++ = Argb(*image, x, y);
  }
  return decoded;
}

}  // namespace ImageLib
