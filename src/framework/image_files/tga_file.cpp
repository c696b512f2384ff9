#include <algorithm>

#include "framework/image_files/decoders.h"

namespace ImageLib {

namespace {

class Reader {
 public:
  explicit Reader(std::string_view rest) : rest_(rest) {}

  int Byte() { return static_cast<unsigned char>(Take(1)[0]); }
  int Short() {
    const int low = Byte();
    return low | Byte() << 8;
  }
  std::string_view Take(std::size_t count) {
    if (count > rest_.size()) throw std::runtime_error("the file ends early");
    const std::string_view taken = rest_.substr(0, count);
    rest_.remove_prefix(count);
    return taken;
  }

 private:
  std::string_view rest_;
};

enum class Content { palette = 1, colors = 2, grey = 3 };

std::uint32_t Argb(int red, int green, int blue, int alpha = 255) {
  return static_cast<std::uint32_t>(alpha) << 24 | static_cast<std::uint32_t>(red << 16 | green << 8 | blue);
}

std::uint32_t ReadColor(Reader& reader, int bits, bool has_alpha) {
  if (bits == 15 || bits == 16) {
    const int word = reader.Short();
    const auto channel = [&](int shift) { return (word >> shift & 31) * 255 / 31; };
    return Argb(channel(10), channel(5), channel(0), has_alpha && bits == 16 && !(word & 0x8000) ? 0 : 255);
  }
  const int blue = reader.Byte();
  const int green = reader.Byte();
  const int red = reader.Byte();
  const int alpha = bits == 32 ? reader.Byte() : 255;
  return Argb(red, green, blue, has_alpha ? alpha : 255);
}

}  // namespace

Decoded DecodeTga(std::string_view file) {
  Reader reader(file);
  const int name_length = reader.Byte();
  const int palette_type = reader.Byte();
  const int type = reader.Byte();
  const int palette_start = reader.Short();
  const int palette_size = reader.Short();
  const int palette_bits = reader.Byte();
  reader.Take(4);  // where the picture stood on its screen
  const int width = reader.Short();
  const int height = reader.Short();
  const int bits = reader.Byte();
  const int flags = reader.Byte();
  const bool is_packed = (type & 8) != 0;
  const auto content = static_cast<Content>(type & ~8);
  const bool has_alpha = (flags & 15) != 0;
  const bool from_right = (flags & 16) != 0;
  const bool from_top = (flags & 32) != 0;

  const auto is_color = [](int depth) { return depth == 15 || depth == 16 || depth == 24 || depth == 32; };
  const bool is_known = content == Content::colors ? is_color(bits)
                        : content == Content::grey ? bits == 8
                        : content == Content::palette
                            ? bits == 8 && palette_type == 1 && is_color(palette_bits)
                            : false;
  if (!is_known) throw std::runtime_error("no TGA file, or of an unknown kind");
  Decoded decoded = Blank(width, height, file);
  reader.Take(name_length);
  std::vector<std::uint32_t> palette(palette_type == 1 ? palette_start + palette_size : 0, Argb(0, 0, 0));
  for (std::size_t i = palette_start; i < palette.size(); ++i)
    palette[i] = ReadColor(reader, palette_bits, true);

  const auto read_pixel = [&]() -> std::uint32_t {
    if (content == Content::colors) return ReadColor(reader, bits, has_alpha);
    const int value = reader.Byte();
    if (content == Content::grey) return Argb(value, value, value);
    if (static_cast<std::size_t>(value) >= palette.size())
      throw std::runtime_error("a colour that isn't there");
    return palette[value];
  };
  for (std::size_t i = 0; i < decoded.pixels.size();) {
    const int packet = is_packed ? reader.Byte() : 127;
    const std::size_t end = std::min(i + (packet & 127) + 1, decoded.pixels.size());
    if (packet & 128) {
      std::fill(decoded.pixels.begin() + i, decoded.pixels.begin() + end, read_pixel());
      i = end;
    } else {
      while (i < end) decoded.pixels[i++] = read_pixel();
    }
  }

  const auto row = [&](int y) { return decoded.pixels.begin() + static_cast<std::ptrdiff_t>(width) * y; };
  if (!from_top) {
    for (int y = 0; y < height / 2; ++y) std::swap_ranges(row(y), row(y + 1), row(height - 1 - y));
  }
  if (from_right) {
    for (int y = 0; y < height; ++y) std::reverse(row(y), row(y + 1));
  }
  return decoded;
}

}  // namespace ImageLib
