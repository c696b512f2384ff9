/*
 * Fills a strip of triangles, textured or coloured by their vertices, into a pixel buffer. Format,
 * kind of texture and tint are looked at once a call and select a FillTriangle made for just that
 * combination, so the pixel loops needn't ask again. Each triangle is cut to the bounds in
 * floating point, and what is left is turned into fixed point and filled as a fan of triangles.
 * WalkTriangle hands out their spans, a paint gives the colours of four pixels at a time, and
 * PaintPixels stores or blends them.
 */
#include "framework/raster/rasterize_polygon.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>

#include "framework/raster/clip_triangle.h"
#include "framework/raster/paints.h"
#include "framework/raster/pixel_formats.h"
#include "framework/raster/triangle_walk.h"

namespace Plim {
namespace {

template <class Format>
[[gnu::always_inline]] inline void PaintPixels(typename Format::Pixel* pixels, const PaintedLanes& paint) {
  // Four wholly covered pixels are stored without reading what lies under them, and four hidden
  // ones aren't touched. Only a mixture is loaded and blended, and there hidden goes before
  // opaque.
  if (AllLanes(paint.opaque & ~paint.hidden)) {
    Format::Store(pixels, Format::Pack(paint.color));
  } else if (!AllLanes(paint.hidden)) {
    const Lanes under = Format::Load(pixels);
    const Lanes blended = Format::Blend(under, paint.blended, paint.coverage);
    Format::Store(pixels,
                  Select(paint.hidden, under, Select(paint.opaque, Format::Pack(paint.color), blended)));
  }
}

template <class Paint>
std::array<QuantityRange, Paint::quantities> Ranges(const RasterTriangle& triangle,
                                                    const PixelTexture& texture) {
  std::array<QuantityRange, Paint::quantities> ranges;
  for (std::size_t i = 0; i < ranges.size(); ++i) {
    const std::size_t quantity = Paint::first_quantity + i;
    const auto at = [&](int corner) { return triangle[corner].quantities[quantity]; };
    const auto [least, greatest] = std::minmax({at(0), at(1), at(2)});
    ranges[i] = {least, greatest};
    // The far edge of a texture still shows its last texel.
    const bool ends_at_edge = (quantity == texel_u && greatest == texture.width * fixed_one) ||
                              (quantity == texel_v && greatest == texture.height * fixed_one);
    // In a texture 64 wide, 64 * fixed_one would be texel 64, but the last one is 63; one less
    // gives the end of texel 63. If all three corners lie on the edge the range stays, since it
    // would end before it starts.
    if (ends_at_edge && least < greatest) --ranges[i].greatest;
  }
  return ranges;
}

using Filler = void (*)(const RasterTriangle&, const PaintInput&, const RasterTarget&);

template <class Format, class Paint>
void FillTriangle(const RasterTriangle& triangle, const PaintInput& input, const RasterTarget& target) {
  using Pixel = typename Format::Pixel;
  // The pitch counts bytes, the stride pixels: 400 bytes are 100 pixels of 32 bits or 200 of 16.
  const std::ptrdiff_t stride = target.pitch / static_cast<int>(sizeof(Pixel));
  const auto draw = [&](const PixelSpan<Paint::quantities>& span) __attribute__((always_inline)) {
    // Made anew for every span, since it starts from that span's quantities and steps on with each
    // call of Next.
    Paint paint(input, span);
    Pixel* pixels = static_cast<Pixel*>(target.pixels) + span.y * stride + span.x;
    int left = span.length;
    for (; left >= lane_count; left -= lane_count, pixels += lane_count)
      PaintPixels<Format>(pixels, paint.Next());
    if (left > 0) {
      // Loading and storing always take four pixels, so the last one to three are painted in a
      // buffer of their own; otherwise pixels beyond the span would be touched. A span of 10 is
      // two groups of four and a rest of 2.
      std::array<Pixel, lane_count> rest = {};
      std::copy_n(pixels, left, rest.begin());
      PaintPixels<Format>(rest.data(), paint.Next());
      std::copy_n(rest.begin(), left, pixels);
    }
  };
  WalkTriangle(triangle, Paint::first_quantity, Ranges<Paint>(triangle, input.texture), draw);
}

// The values serve as indices, so their order has to be that of textured_fillers, just as the
// order of TextureKind has to be that of the rows in fillers_of.
enum class TintKind { none, constant, vertex };

struct FormatFillers {
  Filler vertex_colors;
  std::array<std::array<Filler, 3>, 3> textured;  // by TextureKind and TintKind
};

template <class Format, TextureKind kind>
constexpr std::array<Filler, 3> textured_fillers = {FillTriangle<Format, TexturePaint<kind, NoTint>>,
                                                    FillTriangle<Format, TexturePaint<kind, ConstantTint>>,
                                                    FillTriangle<Format, TexturePaint<kind, VertexTint>>};

template <class Format>
constexpr FormatFillers fillers_of = {
    FillTriangle<Format, VertexPaint<Format>>,
    {textured_fillers<Format, TextureKind::opaque>, textured_fillers<Format, TextureKind::transparent>,
     textured_fillers<Format, TextureKind::bilinear>}};

const FormatFillers& FillersFor(PixelFormat format) {
  switch (format) {
    case PixelFormat::rgb888:
      return fillers_of<Rgb888>;
    case PixelFormat::rgb565:
      return fillers_of<Rgb565>;
    case PixelFormat::rgb555:
      return fillers_of<Rgb555>;
    case PixelFormat::argb8888:
      break;
  }
  return fillers_of<Argb8888>;
}

Filler ChooseFiller(const PixelTexture* texture, const RasterStyle& style, PixelFormat format) {
  const FormatFillers& fillers = FillersFor(format);
  if (texture == nullptr) return fillers.vertex_colors;
  const bool has_alpha = texture->has_partial_alpha || texture->has_transparency;
  // Bilinear goes first, whether the texture has alpha or not. The opaque kind sets every alpha to
  // 255, so it is only for textures with neither alpha flag.
  const TextureKind kind = style.bilinear ? TextureKind::bilinear
                           : has_alpha    ? TextureKind::transparent
                                          : TextureKind::opaque;
  // Vertex colours go before the constant colour without losing it, because ToRaster has already
  // multiplied it into them.
  const TintKind tint = style.vertex_colors                   ? TintKind::vertex
                        : style.color != Color(255, 255, 255) ? TintKind::constant
                                                              : TintKind::none;
  return fillers.textured[static_cast<std::size_t>(kind)][static_cast<std::size_t>(tint)];
}

// Texture places may lie anywhere; beyond what the fixed point holds they stop.
std::int32_t ToTexels(float place, int size) {
  // Multiplied in double and clamped before the conversion, as a float beyond the range of the
  // integer has no defined result.
  return static_cast<std::int32_t>(
      std::clamp<double>(static_cast<double>(place) * size * fixed_one, INT32_MIN, INT32_MAX));
}

RasterVertex ToRaster(const PolygonVertex& vertex, const PixelTexture* texture, const RasterStyle& style) {
  // Cutting has to come first: it keeps positions between 0 and 32767, which the fixed point can
  // hold.
  RasterVertex raster = {
      static_cast<std::int32_t>(vertex.x * fixed_one), static_cast<std::int32_t>(vertex.y * fixed_one), {}};
  if (texture != nullptr) {
    raster.quantities[texel_u] = ToTexels(vertex.u, texture->width);
    raster.quantities[texel_v] = ToTexels(vertex.v, texture->height);
  }
  const std::uint32_t tint = style.color.PackArgb();
  for (int i = 0; i < 4; ++i) {
    // Shifts of 24, 16, 8 and 0 take alpha, red, green and blue, the order in which VertexColors
    // reads them.
    const int shift = 24 - 8 * i;
    const std::uint32_t channel = (vertex.color >> shift & 255) * fixed_one;
    const bool tinted = style.color != Color(255, 255, 255);
    // A channel of 255 with a tint of 128 becomes 127.5, the half kept in the fraction. White is
    // left out because 255 / 256 would darken: 255 would become about 254.
    raster.quantities[vertex_alpha + i] =
        static_cast<std::int32_t>(tinted ? channel * (tint >> shift & 255) >> 8 : channel);
  }
  return raster;
}

// Inside the clip rectangle up to its last column and row, and inside the target.
ClipBounds BoundsOf(const Rect& clip, const RasterTarget& target) {
  constexpr std::int64_t farthest = INT16_MAX;  // what positions in fixed point can hold
  // A clip from 10, 20 wide, in a target 100 wide ends at 29. The sum is made in 64 bits, so a
  // huge clip can't overflow.
  const auto end = [](int start, int size, int target_size) {
    return static_cast<float>(
        std::min({std::int64_t{start} + size - 1, std::int64_t{target_size}, farthest}));
  };
  return {static_cast<float>(std::max(clip.x, 0)), static_cast<float>(std::max(clip.y, 0)),
          end(clip.x, clip.width, target.width), end(clip.y, clip.height, target.height)};
}

bool CanBeRead(const PixelTexture& texture) {
  return texture.width > 0 && texture.height > 0 && texture.width <= greatest_texture &&
         texture.height <= greatest_texture;
}

// NaN would pass through the clamping in ToTexels and has no defined integer value. Texture places
// count only where a texture is read.
bool IsFinite(const PolygonVertex& vertex, bool textured) {
  return std::isfinite(vertex.x) && std::isfinite(vertex.y) &&
         (!textured || (std::isfinite(vertex.u) && std::isfinite(vertex.v)));
}

}  // namespace

void RasterizePolygon(std::span<const PolygonVertex> vertices, const PixelTexture* texture,
                      const RasterStyle& style, const Rect& clip, const RasterTarget& target) {
  // Without a texture the vertex colours are all there is to draw.
  if (texture != nullptr ? !CanBeRead(*texture) : !style.vertex_colors) return;
  const ClipBounds bounds = BoundsOf(clip, target);
  if (bounds.left >= bounds.right || bounds.top >= bounds.bottom) return;
  const Filler fill = ChooseFiller(texture, style, target.format);
  const PaintInput input = {texture != nullptr ? *texture : PixelTexture(), style.color.PackArgb()};

  for (std::size_t i = 0; i + 2 < vertices.size(); ++i) {
    // Every second triangle of a strip is turned over, so that all go round the same way.
    const std::size_t odd = i % 2;
    // The first triangle takes vertices 0, 1, 2 and the second 1, 3, 2.
    const std::array triangle = {vertices[i], vertices[i + 1 + odd], vertices[i + 2 - odd]};
    if (!std::ranges::all_of(triangle,
                             [&](const auto& vertex) { return IsFinite(vertex, texture != nullptr); })) {
      continue;
    }
    const ClippedTriangle clipped(triangle, bounds);
    const auto corners = clipped.corners();
    // Nothing of this triangle lies inside the bounds; later ones of the strip still may.
    if (corners.size() < 3) continue;
    RasterTriangle part;
    part[0] = ToRaster(corners[0], texture, style);
    part[2] = ToRaster(corners[1], texture, style);
    // All triangles of the fan share corner 0: five corners give 0 1 2, 0 2 3 and 0 3 4. The last
    // corner moves to the middle place, so each is converted only once.
    for (std::size_t corner = 2; corner < corners.size(); ++corner) {
      part[1] = part[2];
      part[2] = ToRaster(corners[corner], texture, style);
      fill(part, input, target);
    }
  }
}

}  // namespace Plim
