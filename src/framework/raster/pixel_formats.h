#pragma once

#include <cstdint>
#include <cstring>

#include "framework/raster/pixel_lanes.h"

// How each pixel format takes colour. Pack gives the pixels for opaque colours. Blend lays a colour
// over the pixels: the colour comes already multiplied by its coverage, which is 0 to 255.
namespace Plim {

// 32-bit pixels whose alpha tells how much of them is there.
struct Argb8888 {
  using Pixel = std::uint32_t;

  static Lanes Load(const Pixel* pixels) {
    Lanes lanes;
    std::memcpy(&lanes, pixels, sizeof lanes);
    return lanes;
  }
  static void Store(Pixel* pixels, Lanes lanes) { std::memcpy(pixels, &lanes, sizeof lanes); }

  static Lanes Pack(Lanes color) { return color | 0xFF000000; }

  static Lanes Blend(Lanes under, Lanes color, Lanes coverage) {
    const Lanes uncovered = 256 - coverage;
    if (AllLanes(((under | 0x00FFFFFF) == 0xFFFFFFFF) & IsAbove(coverage, 0))) {
      return Pack((color & 0xFFFFFF) + Scale(Scale(under, Lanes{} + 255), uncovered));
    }
    const Lanes under_alpha = under >> 24;
    const Lanes seen = Scale(under, under_alpha);
    // 256 less what neither covers; 0 where nothing lies on nothing.
    const Lanes both = 256 - ((256 - under_alpha) * uncovered >> 8);
    const Lanes nothing = both == 0;
    const FloatLanes divisor =
        __builtin_convertvector(reinterpret_cast<SignedLanes>(both - nothing), FloatLanes);
    Lanes result = (both - 1) << 24;
    for (int shift = 0; shift < 24; shift += 8) {
      const Lanes sum = (color >> shift & 255) * 256 + (seen >> shift & 255) * uncovered;
      const FloatLanes quotient =
          __builtin_convertvector(reinterpret_cast<SignedLanes>(sum), FloatLanes) / divisor;
      const Lanes channel = reinterpret_cast<Lanes>(__builtin_convertvector(quotient, SignedLanes));
      result |= (channel - (channel >> 8)) << shift;  // 256 becomes 255
    }
    return Select(nothing, under, result);
  }
};

// 32-bit pixels without alpha; the top byte is always 255.
struct Rgb888 : Argb8888 {
  static Lanes Blend(Lanes under, Lanes color, Lanes coverage) {
    return Pack((color & 0xFFFFFF) + (Scale(under, 255 - coverage) & 0xFFFFFF));
  }
};

// 16-bit pixels with 5 bits of red and blue and 5 or 6 of green.
template <int green_bits>
struct Rgb16 {
  using Pixel = std::uint16_t;
  using FourPixels = Pixel __attribute__((vector_size(8)));
  static constexpr int red_shift = 5 + green_bits;
  static constexpr std::uint32_t green_mask = (1 << green_bits) - 1;

  static Lanes Load(const Pixel* pixels) {
    FourPixels four;
    std::memcpy(&four, pixels, sizeof four);
    return __builtin_convertvector(four, Lanes);
  }
  static void Store(Pixel* pixels, Lanes lanes) {
    const FourPixels four = __builtin_convertvector(lanes, FourPixels);
    std::memcpy(pixels, &four, sizeof four);
  }

  static Lanes Pack(Lanes color) {
    return (color >> 19 & 31) << red_shift | (color >> (16 - green_bits) & green_mask) << 5 |
           (color >> 3 & 31);
  }

  static Lanes Blend(Lanes under, Lanes color, Lanes coverage) {
    const HalfLanes uncovered = InBothHalves((255 - coverage) >> 3);
    const auto red_blue = AsHalves((under >> red_shift & 31) << 16 | (under & 31));
    const auto green = AsHalves(under >> 5 & green_mask);
    const Lanes seen_red_blue = AsLanes(red_blue * uncovered >> 5);
    const Lanes seen_green = AsLanes(green * uncovered >> 5);
    return Pack(color) + ((seen_red_blue >> 16) << red_shift | seen_green << 5 | (seen_red_blue & 31));
  }
};
using Rgb565 = Rgb16<6>;
using Rgb555 = Rgb16<5>;

}  // namespace Plim
