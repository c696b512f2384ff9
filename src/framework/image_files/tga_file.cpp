/*
 * Decodes TGA files, plain or run-length packed, with palette, true-colour or grey pixels.
 * DecodeTga goes through the file strictly in order with one Reader: header, name, palette,
 * pixels. Each part starts where the one before ended, so nothing may be skipped without being
 * taken. The pixels are stored in the order of the file and mirrored at the end, as the header's
 * flags ask.
 */
#include <algorithm>

#include "framework/blit/mirror.h"
#include "framework/image_files/decoders.h"

namespace ImageLib {

namespace {

// A cursor over the file. All reading goes through Take, which throws instead of passing the end.
class Reader {
 public:
  explicit Reader(std::string_view rest) : rest_(rest) {}

  int Byte() { return static_cast<unsigned char>(Take(1)[0]); }
  int Short() {
    // The low byte comes first. It is read in a statement of its own because the operands of |
    // have no fixed order of evaluation.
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
    // Spreads 5 bits over 0 to 255: 31 gives 255 and 16 gives 131.
    const auto channel = [&](int shift) { return (word >> shift & 31) * 255 / 31; };
    // The top bit of a 16-bit colour is its alpha: when alpha is in use and the bit is clear, the
    // pixel is transparent. 15-bit colours are opaque.
    return Argb(channel(10), channel(5), channel(0), has_alpha && bits == 16 && !(word & 0x8000) ? 0 : 255);
  }
  const int blue = reader.Byte();
  const int green = reader.Byte();
  const int red = reader.Byte();
  const int alpha = bits == 32 ? reader.Byte() : 255;
  return Argb(red, green, blue, has_alpha ? alpha : 255);
}

struct Header {
  Content content;
  bool is_packed;
  int width, height;
  int bits;
  bool has_alpha;
  bool from_right, from_top;  // where the first pixel lies
  int name_length;
  bool has_palette;
  int palette_start, palette_size, palette_bits;
};

Header ReadHeader(Reader& reader) {
  Header header;
  header.name_length = reader.Byte();
  header.has_palette = reader.Byte() == 1;
  const int type = reader.Byte();
  // Bit 8 marks packing and the rest is the content: type 10 is packed true colour, 8 + 2. Other
  // numbers pass through the cast and are refused by IsKnown.
  header.content = static_cast<Content>(type & ~8);
  header.is_packed = (type & 8) != 0;
  header.palette_start = reader.Short();
  header.palette_size = reader.Short();
  header.palette_bits = reader.Byte();
  reader.Take(4);  // where the picture stood on its screen
  header.width = reader.Short();
  header.height = reader.Short();
  header.bits = reader.Byte();
  const int flags = reader.Byte();
  // The low four bits give the number of alpha bits in a pixel. With none, a fourth byte is read
  // but not used.
  header.has_alpha = (flags & 15) != 0;
  header.from_right = (flags & 16) != 0;
  header.from_top = (flags & 32) != 0;
  return header;
}

bool IsKnown(const Header& header) {
  const auto is_color = [](int bits) { return bits == 15 || bits == 16 || bits == 24 || bits == 32; };
  switch (header.content) {
    case Content::colors:
      return is_color(header.bits);
    case Content::grey:
      return header.bits == 8;
    case Content::palette:
      return header.bits == 8 && header.has_palette && is_color(header.palette_bits);
  }
  return false;
}

// Calls `read_pixel` for every pixel that stands in the file.
template <class ReadPixel>
void ReadPixels(Reader& reader, bool is_packed, std::vector<std::uint32_t>& pixels, ReadPixel read_pixel) {
  for (std::size_t i = 0; i < pixels.size();) {
    // A plain file is treated as a row of unpacked packets of 128 pixels, without the byte that
    // would announce them.
    const int packet = is_packed ? reader.Byte() : 127;
    // The low seven bits hold the count less one: 0x83 repeats one pixel 4 times. A packet
    // reaching beyond the picture is cut at its end.
    const std::size_t end = std::min(i + (packet & 127) + 1, pixels.size());
    if (packet & 128) {
      // read_pixel runs once here, and its colour fills the whole run.
      std::fill(pixels.begin() + i, pixels.begin() + end, read_pixel());
      i = end;
    } else {
      while (i < end) pixels[i++] = read_pixel();
    }
  }
}

}  // namespace

Decoded DecodeTga(std::string_view file) {
  Reader reader(file);
  const Header header = ReadHeader(reader);
  if (!IsKnown(header)) throw std::runtime_error("no TGA file, or of an unknown kind");
  Decoded decoded = Blank(header.width, header.height, file);
  reader.Take(header.name_length);
  // Pixel numbers count from 0 even when the palette starts later: a start of 16 and a size of 240
  // give 256 entries, the first 16 black.
  std::vector<std::uint32_t> palette(header.has_palette ? header.palette_start + header.palette_size : 0,
                                     Argb(0, 0, 0));
  // Done for true-colour and grey pictures as well, because a palette in the file stands before
  // their pixels.
  for (std::size_t i = header.palette_start; i < palette.size(); ++i)
    palette[i] = ReadColor(reader, header.palette_bits, true);

  ReadPixels(reader, header.is_packed, decoded.pixels, [&]() -> std::uint32_t {
    if (header.content == Content::colors) return ReadColor(reader, header.bits, header.has_alpha);
    const int value = reader.Byte();
    if (header.content == Content::grey) return Argb(value, value, value);
    // The palette may have fewer than the 256 entries a byte can name.
    if (static_cast<std::size_t>(value) >= palette.size())
      throw std::runtime_error("a colour that isn't there");
    return palette[value];
  });
  // Rows run from the bottom up unless the header says otherwise, hence the negation.
  Plim::blit::Mirror(decoded.pixels.data(), decoded.width, decoded.height, header.from_right,
                     !header.from_top);
  return decoded;
}

}  // namespace ImageLib
