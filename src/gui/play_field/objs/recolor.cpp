/*
 * Applies the colour settings of a place to a copy of a picture, then mirrors it. Each pixel that
 * isn't fully clear is unpacked into float channels and goes through tint or hue, brightness,
 * contrast, saturation and alpha, in that order, before it is packed again. The order shows in the
 * result, since each step works on what the one before has left. A place that changes nothing gets
 * the same shared picture back without a copy.
 */
#include "gui/play_field/objs/recolor.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <span>

namespace zarno::game::gui {
namespace {

using Channels = std::array<float, 3>;  // red, green, blue

// The shift binds before the mask: 0xFF804020 gives 128, 64, 32. Alpha is left out.
Channels channels_of(std::uint32_t color) {
  return {static_cast<float>(color >> 16 & 255), static_cast<float>(color >> 8 & 255),
          static_cast<float>(color & 255)};
}

float mean_of(const Channels& color) {
  return (color[0] + color[1] + color[2]) / 3;
}

Channels clamped(Channels color) {
  for (float& channel : color) channel = std::clamp(channel, 0.0f, 255.0f);
  return color;
}

// Once around the circle of colours is 2: at two thirds red has become green, at four thirds blue.
class HueTurn {
 public:
  // A negative hue goes the other way round: -0.5 becomes 1.5, which is 2.25 thirds, so whole 2
  // and part 0.25. A hue of 2 gives whole 2 and part 1, which leads back to the first colours.
  explicit HueTurn(float hue) {
    const float thirds = std::clamp((hue < 0 ? hue + 2 : hue) * 1.5f, 0.0f, 3.0f);
    whole_ = std::min(static_cast<int>(thirds), 2);
    part_ = thirds - static_cast<float>(whole_);
  }
  // Each channel blends two neighbours of the old colour. A hue of 1/3 is half a third and turns
  // pure red into 127.5, 127.5, 0. The added 3 and 2 keep the index from going below zero.
  Channels operator()(const Channels& color) const {
    Channels turned;
    for (int i = 0; i < 3; ++i)
      turned[i] = (1 - part_) * color[(i + 3 - whole_) % 3] + part_ * color[(i + 2 - whole_) % 3];
    return turned;
  }

 private:
  int whole_;
  float part_;
};

// Dark pixels darken the tint, light ones lighten it.
Channels tinted(const Channels& tint, float grey) {
  constexpr float middle = 127.5f;
  // At most one of the two departs from its neutral value. For a tint channel of 100, grey 63.75
  // gives 50, grey 127.5 gives 100 and grey 191.25 gives 177.5; grey 0 is black and 255 is white.
  const float light = std::max(grey / middle - 1, 0.0f), dark = std::min(grey / middle, 1.0f);
  Channels color;
  for (int i = 0; i < 3; ++i) color[i] = tint[i] * dark * (1 - light) + 255 * light;
  return color;
}

// Clear pixels count too, as alpha isn't looked at. An empty image gives 0.
float mean_of(const Plim::Image& image) {
  const std::uint32_t* const pixels = image.PixelBits();
  const std::size_t count = static_cast<std::size_t>(image.PixelWidth()) * image.PixelHeight();
  std::uint64_t sum = 0;
  for (std::size_t i = 0; i < count; ++i)
    sum += (pixels[i] >> 16 & 255) + (pixels[i] >> 8 & 255) + (pixels[i] & 255);
  return count ? static_cast<float>(static_cast<double>(sum) / 3 / static_cast<double>(count)) : 0;
}

void recolor_pixels(Plim::MemoryImage& image, const logic::PlaceQuad& place) {
  const HueTurn turn_hue(place.hue);
  const Channels tint{static_cast<float>(place.tint_color[0]), static_cast<float>(place.tint_color[1]),
                      static_cast<float>(place.tint_color[2])};
  // Taken before the loop changes any pixel, so the contrast turns around the mean of the
  // untouched picture, not of the tinted or brightened one. It costs a pass over all pixels, hence
  // only on demand.
  const float mean = place.contrast != 0 ? mean_of(image) : 0;
  const std::size_t count = static_cast<std::size_t>(image.PixelWidth()) * image.PixelHeight();
  for (std::uint32_t& pixel : std::span(image.PixelBits(), count)) {
    if (pixel >> 24 == 0) continue;
    Channels color = channels_of(pixel);
    // A tint replaces the colour altogether, so the hue is ignored beside it.
    if (place.tint) {
      color = tinted(tint, mean_of(color));
    } else if (place.hue != 0) {
      color = turn_hue(color);
    }
    // Only the top is capped here. A negative brightness may leave values below zero until the
    // next clamp.
    for (float& channel : color) channel = std::min(channel + 255 * place.brightness, 255.0f);
    if (place.contrast != 0) {
      // Moves each channel away from the mean: 150 with a mean of 100 and a contrast of 0.5
      // becomes 175. At -1 everything is the mean.
      for (float& channel : color) channel += (channel - mean) * place.contrast;
      color = clamped(color);
    }
    if (place.saturation != 0) {
      const float grey = mean_of(color);
      // A saturation of -1 leaves the plain grey; above 0 the channels spread away from it.
      for (float& channel : color) channel = grey + (channel - grey) * (place.saturation + 1);
    }
    // The channels must fit a byte before they are packed.
    color = clamped(color);
    const float alpha = std::clamp(static_cast<float>(pixel >> 24) * (place.alpha + 1), 0.0f, 255.0f);
    pixel = Plim::Color(static_cast<int>(color[0]), static_cast<int>(color[1]), static_cast<int>(color[2]),
                        static_cast<int>(alpha))
                .PackArgb();
  }
  image.MarkPixelsDirty();
}

}  // namespace

std::shared_ptr<const Plim::MemoryImage> recolor(std::shared_ptr<const Plim::MemoryImage> image,
                                                 const logic::PlaceQuad& place) {
  const bool other_colors =
      place.tint || std::ranges::any_of(std::array{place.brightness, place.contrast, place.saturation,
                                                   place.hue, place.alpha},
                                        [](float change) { return change != 0; });
  // Alpha counts among the colours, since the same loop applies it. A place that only mirrors
  // still needs the copy, but skips that loop.
  if (!other_colors && !place.mirror_x && !place.mirror_y) return image;
  auto recolored = std::make_shared<Plim::MemoryImage>(*image);
  if (other_colors) recolor_pixels(*recolored, place);
  recolored->Mirror(place.mirror_x, place.mirror_y);
  return recolored;
}

}  // namespace zarno::game::gui
