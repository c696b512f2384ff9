/*
 * Keeps device textures for pictures, keyed by the address of a picture's revision and by whether
 * exact colours were asked for. Find hands back the held texture while its revision still matches,
 * and otherwise uploads the pixels, recolouring the transparent ones first unless exact ones are
 * wanted. Entries watch their pictures weakly, and those of vanished pictures are dropped when
 * another texture is made.
 */
#include "framework/texture_cache.h"

#include <vector>

namespace Plim {

namespace {

std::vector<std::uint32_t> WithoutDarkRims(const PixelTexture& picture) {
  const int width = picture.width;
  const int height = picture.height;
  std::vector<std::uint32_t> pixels(picture.pixels,
                                    picture.pixels + static_cast<std::size_t>(width) * height);
  for (int y = 0; y < height; ++y) {
    const std::size_t row = static_cast<std::size_t>(width) * y;
    for (int x = 0; x < width; ++x) {
      const std::uint32_t* pixel = picture.pixels + row + x;
      if (*pixel >> 24 != 0) continue;
      // Reads from the picture and writes to the copy, so that borrowed colours don't spread any
      // further. The last visible neighbour wins, in the order left, right, above, below.
      const auto take = [&](bool exists, std::ptrdiff_t offset) {
        if (exists && pixel[offset] >> 24 != 0) pixels[row + x] = pixel[offset] & 0xFFFFFF;
      };
      take(x > 0, -1);
      take(x + 1 < width, 1);
      take(y > 0, -width);
      take(y + 1 < height, width);
    }
  }
  return pixels;
}

}  // namespace

const platform::Texture* TextureCache::Find(const Image& image, bool exact) {
  const std::shared_ptr<Image::Revision>& picture = image.PixelRevision();
  Entry& entry = textures_[{picture.get(), exact}];
  const std::uint32_t revision = *picture;
  if (entry.texture && entry.revision == revision) return entry.texture.get();

  if (!entry.texture || entry.texture->width() != image.PixelWidth() ||
      entry.texture->height() != image.PixelHeight()) {
    // Set before the sweep below, or a new entry would count as expired and be erased while it is
    // in use.
    entry.picture = picture;
    entry.texture.reset();
    std::erase_if(textures_, [](const auto& other) { return other.second.picture.expired(); });
    entry.texture = display_.create_texture(image.PixelWidth(), image.PixelHeight(), true);
  }
  const PixelTexture pixels = image.Texture();
  const bool done = entry.texture && (exact || !pixels.has_transparency
                                          ? entry.texture->update(pixels.pixels)
                                          : entry.texture->update(WithoutDarkRims(pixels).data()));
  // Without a texture the next call tries again, even at the same revision.
  if (!done) entry.texture.reset();
  entry.revision = revision;
  return entry.texture.get();
}

std::size_t TextureCache::CountPixels(const Image* image) const {
  std::size_t count = 0;
  for (const auto& [picture, entry] : textures_) {
    if (entry.texture && (!image || entry.picture.lock() == image->PixelRevision()))
      count += static_cast<std::size_t>(entry.texture->width()) * entry.texture->height();
  }
  return count;
}

}  // namespace Plim
