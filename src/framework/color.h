#pragma once

#include <cstdint>

namespace Plim {

// Red, green, blue and alpha, 0 to 255 each. Opaque black unless told otherwise.
struct Color {
  int red = 0;
  int green = 0;
  int blue = 0;
  int alpha = 255;

  constexpr Color() = default;
  constexpr Color(int r, int g, int b, int a = 255) : red(r), green(g), blue(b), alpha(a) {}

  // From 0xAARRGGBB; an alpha of 0 means opaque, so that plain 0xRRGGBB works too.
  static constexpr Color FromPacked(std::uint32_t argb) {
    const int alpha = static_cast<int>(argb >> 24);
    return FromPackedAlpha(argb, alpha == 0 ? 255 : alpha);
  }
  static constexpr Color FromPackedAlpha(std::uint32_t rgb, int alpha) {
    return {static_cast<int>(rgb >> 16 & 255), static_cast<int>(rgb >> 8 & 255), static_cast<int>(rgb & 255),
            alpha};
  }

  constexpr std::uint32_t PackArgb() const {
    return static_cast<std::uint32_t>(alpha & 255) << 24 | static_cast<std::uint32_t>(red & 255) << 16 |
           static_cast<std::uint32_t>(green & 255) << 8 | static_cast<std::uint32_t>(blue & 255);
  }

  friend constexpr bool operator==(const Color&, const Color&) = default;
};

}  // namespace Plim
