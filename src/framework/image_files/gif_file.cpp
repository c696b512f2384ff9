/*
 * Decodes the first picture of a GIF file held in memory, using giflib. DecodeGif walks through
 * the records: extensions before the picture may name a transparent colour number, and the first
 * image record is turned into ARGB and ends the walk. The library pulls its bytes through
 * ReadBytes, which shortens a string_view owned by DecodeGif. Failed library calls become
 * exceptions in Expect.
 */
#include <gif_lib.h>

#include <algorithm>
#include <cstring>
#include <memory>

#include "framework/image_files/decoders.h"

namespace ImageLib {

namespace {

// At the end of the file it gives fewer bytes than asked for, which the library takes as a read
// error.
int ReadBytes(GifFileType* gif, GifByteType* bytes, int count) {
  auto& rest = *static_cast<std::string_view*>(gif->UserData);
  const std::size_t taken = std::min<std::size_t>(count, rest.size());
  std::memcpy(bytes, rest.data(), taken);
  rest.remove_prefix(taken);
  return static_cast<int>(taken);
}

struct Close {
  void operator()(GifFileType* gif) const { DGifCloseFile(gif, nullptr); }
};

void Expect(int result, const GifFileType& gif) {
  if (result != GIF_ERROR) return;
  const char* text = GifErrorString(gif.Error);
  throw std::runtime_error(text ? text : "damaged GIF file");
}

// The colour number that is transparent in the picture that follows, or -1.
int ReadExtension(GifFileType& gif) {
  int transparent = NO_TRANSPARENT_COLOR;
  int code = 0;
  GifByteType* block = nullptr;
  Expect(DGifGetExtension(&gif, &code, &block), gif);
  // The library sets the block to null after the last one. A block's first byte is its length, so
  // the content starts at block + 1.
  while (block) {
    GraphicsControlBlock control;
    if (code == GRAPHICS_EXT_FUNC_CODE && DGifExtensionToGCB(block[0], block + 1, &control) == GIF_OK) {
      transparent = control.TransparentColor;
    }
    Expect(DGifGetExtensionNext(&gif, &block), gif);
  }
  return transparent;
}

void ReadPixels(GifFileType& gif, int transparent, Decoded& decoded) {
  const GifImageDesc& box = gif.Image;
  // A picture's own colour table goes before the one shared by the whole file.
  const ColorMapObject* colors = box.ColorMap ? box.ColorMap : gif.SColorMap;
  if (!colors) throw std::runtime_error("no colours");
  // The row pointer in read_row relies on this check: without it a box beyond the screen would be
  // written outside the pixels.
  if (box.Left < 0 || box.Top < 0 || box.Width < 1 || box.Height < 1 ||
      box.Left + box.Width > decoded.width || box.Top + box.Height > decoded.height) {
    throw std::runtime_error("the picture leaves its screen");
  }
  std::vector<GifPixelType> line(box.Width);
  const auto read_row = [&](int y) {
    Expect(DGifGetLine(&gif, line.data(), box.Width), gif);
    std::uint32_t* row = &decoded.pixels[static_cast<std::size_t>(decoded.width) * (box.Top + y) + box.Left];
    for (const GifPixelType number : line) {
      // A number beyond the colour table gives opaque black instead of reading past the table.
      const std::uint32_t argb = number < colors->ColorCount
                                     ? 0xFF000000u | colors->Colors[number].Red << 16 |
                                           colors->Colors[number].Green << 8 | colors->Colors[number].Blue
                                     : 0xFF000000u;
      *row++ = number == transparent ? 0 : argb;
    }
  };
  if (!box.Interlace) {
    for (int y = 0; y < box.Height; ++y) read_row(y);
    return;
  }
  struct Pass {
    int first, step;
  };
  // Interlaced rows come in four passes. With a height of 10 they are 0, 8, then 4, then 2, 6,
  // then 1, 3, 5, 7, 9.
  for (const Pass& pass : {Pass{0, 8}, Pass{4, 8}, Pass{2, 4}, Pass{1, 2}}) {
    for (int y = pass.first; y < box.Height; y += pass.step) read_row(y);
  }
}

}  // namespace

// Only the first picture of an animation is taken.
Decoded DecodeGif(std::string_view file) {
  // The library keeps a pointer to this view, so it is declared before `gif` and outlives it.
  std::string_view rest = file;
  int error = 0;
  const std::unique_ptr<GifFileType, Close> gif(DGifOpen(&rest, ReadBytes, &error));
  if (!gif) throw std::runtime_error("no GIF file");
  // The buffer has the size of the screen; what the picture's box doesn't cover stays transparent.
  Decoded decoded = Blank(gif->SWidth, gif->SHeight, file);
  int transparent = NO_TRANSPARENT_COLOR;
  for (;;) {
    GifRecordType record = UNDEFINED_RECORD_TYPE;
    Expect(DGifGetRecordType(gif.get(), &record), *gif);
    if (record == EXTENSION_RECORD_TYPE) {
      transparent = ReadExtension(*gif);
    } else if (record == IMAGE_DESC_RECORD_TYPE) {
      Expect(DGifGetImageDesc(gif.get()), *gif);
      ReadPixels(*gif, transparent, decoded);
      return decoded;
    } else {
      throw std::runtime_error("no picture inside");
    }
  }
}

}  // namespace ImageLib
