#pragma once

#include <array>
#include <cstdint>
#include <type_traits>

#include "framework/raster/pixel_formats.h"
#include "framework/raster/texels.h"
#include "framework/raster/triangle_walk.h"

// A paint is made for a span of pixels and tells their colours, four pixels at a time.
namespace Plim {

struct PaintInput {
  PixelTexture texture;
  std::uint32_t tint = 0;  // 0xAARRGGBB
};

struct PaintedLanes {
  Lanes color;     // for pixels that are covered wholly
  Lanes blended;   // the colour multiplied by its coverage
  Lanes coverage;  // 0 to 255
  Lanes opaque;    // the pixels that count as covered wholly
  Lanes hidden;    // the pixels that stay as they are
};

// Vertex colours, the last four quantities of a span.
class VertexColors {
 public:
  template <std::size_t count>
  explicit VertexColors(const PixelSpan<count>& span)
      : alpha(span.start[count - 4], span.step[count - 4]),
        red(span.start[count - 3], span.step[count - 3]),
        green(span.start[count - 2], span.step[count - 2]),
        blue(span.start[count - 1], span.step[count - 1]) {}

  LaneRamp alpha, red, green, blue;
};

// Triangles without a texture.
template <class Format>
class VertexPaint {
 public:
  static constexpr Quantity first_quantity = vertex_alpha;
  static constexpr std::size_t quantities = 4;

  VertexPaint(const PaintInput&, const PixelSpan<quantities>& span) : colors_(span) {}

  [[gnu::always_inline]] PaintedLanes Next() {
    const Lanes alpha = colors_.alpha.Next();
    const Lanes red = colors_.red.Next();
    const Lanes green = colors_.green.Next();
    const Lanes blue = colors_.blue.Next();
    const Lanes coverage = alpha >> 16;
    const Lanes color = (red & 0xFF0000) | (green >> 8 & 0xFF00) | blue >> 16;
    Lanes blended = Scale(color, coverage);
    if constexpr (std::is_same_v<Format, Argb8888>) {  // red and green count with their fractions here
      blended = (red * coverage >> 8 & 0xFF0000) | ((green >> 8) * coverage >> 8 & 0xFF00) | (blended & 0xFF);
    }
    return {color, blended, coverage, IsAbove(alpha, 240 * fixed_one), ~IsAbove(alpha, 8 * fixed_one)};
  }

 private:
  VertexColors colors_;
};

struct NoTint {
  static constexpr std::size_t quantities = 0;

  template <class Span>
  NoTint(const PaintInput&, const Span&) {}
};

class ConstantTint {
 public:
  static constexpr std::size_t quantities = 0;

  template <class Span>
  ConstantTint(const PaintInput& input, const Span&)
      : factors_{AsHalves(Lanes{} + (input.tint & 0x00FF00FF)),
                 AsHalves(Lanes{} + (input.tint >> 8 & 0x00FF00FF))} {}

  ChannelFactors Next() const { return factors_; }

 private:
  ChannelFactors factors_;
};

class VertexTint {
 public:
  static constexpr std::size_t quantities = 4;

  template <class Span>
  VertexTint(const PaintInput&, const Span& span) : colors_(span) {}

  ChannelFactors Next() {
    return {AsHalves((colors_.red.Next() & 0xFFFF0000) | colors_.blue.Next() >> 16),
            AsHalves((colors_.alpha.Next() & 0xFFFF0000) | colors_.green.Next() >> 16)};
  }

 private:
  VertexColors colors_;
};

enum class TextureKind { opaque, transparent, bilinear };

template <TextureKind kind, class Tint>
class TexturePaint {
 public:
  static constexpr Quantity first_quantity = texel_u;
  static constexpr std::size_t quantities = 2 + Tint::quantities;

  TexturePaint(const PaintInput& input, const PixelSpan<quantities>& span)
      : texels_(input.texture),
        u_(span.start[0], span.step[0]),
        v_(span.start[1], span.step[1]),
        tint_(input, span) {}

  [[gnu::always_inline]] PaintedLanes Next() {
    Lanes color = texels_.Read(u_.Next(), v_.Next());
    if (kind == TextureKind::opaque) color |= 0xFF000000;
    const Lanes hidden = kind == TextureKind::opaque ? Lanes{} : ~IsAbove(color >> 24, 8);
    if constexpr (!std::is_same_v<Tint, NoTint>) color = Tinted(color, tint_.Next());
    const Lanes coverage = color >> 24;
    const Lanes blended = kind == TextureKind::bilinear ? color : Scale(color, coverage);
    return {color, blended, coverage, IsAbove(coverage, 239), hidden};
  }

 private:
  // A bilinear colour is multiplied by its alpha already and has to stay so.
  static Lanes Tinted(Lanes color, const ChannelFactors& factors) {
    if (kind != TextureKind::bilinear) return Scale(color, factors);
    const Lanes alpha_green = AsLanes(factors.alpha_green);
    const HalfLanes green_alone = AsHalves((alpha_green & 0xFFFF) | 0x01000000);
    return Scale(Scale(color, {factors.red_blue, green_alone}), alpha_green >> 16);
  }

  std::conditional_t<kind == TextureKind::bilinear, BilinearTexels, NearestTexels> texels_;
  LaneRamp u_, v_;
  Tint tint_;
};

}  // namespace Plim
