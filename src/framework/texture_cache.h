#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <utility>

#include "framework/image.h"
#include "platform/display.h"

namespace Plim {

// The pictures that the accelerated device holds. Each is handed to it when it is first drawn, and again
// after its pixels have changed.
class TextureCache {
 public:
  explicit TextureCache(platform::Display& display) : display_(display) {}

  // Where a picture is transparent its colours are never seen, but between pixels the device mixes them with
  // those beside them. They take on their neighbours' colours, unless the exact ones are asked for. None when
  // the device can't take the picture.
  const platform::Texture* Find(const Image& image, bool exact);

  void Clear() { textures_.clear(); }
  // Of one picture, or of all.
  std::size_t CountPixels(const Image* image = nullptr) const;

 private:
  struct Entry {
    std::weak_ptr<Image::Revision> picture;
    std::uint32_t revision = 0;
    std::unique_ptr<platform::Texture> texture;
  };

  platform::Display& display_;
  std::map<std::pair<const void*, bool>, Entry> textures_;
};

}  // namespace Plim
