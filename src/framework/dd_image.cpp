/*
 * Draws into the frame, on an accelerated display as triangles for the device and otherwise in
 * memory. The copying methods describe their placement as a matrix for DrawPart, which builds a
 * grid of vertices; boxes and polygons make their vertices themselves. DrawTriangles then finds
 * the texture and passes everything on. When pictures or polygons can't be drawn that way, the
 * base class draws them into the display's pixels. The methods share vertices_ as a scratch list,
 * so it is cleared before it is filled.
 */
#include "framework/dd_image.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "framework/matrix3x3.h"
#include "framework/raster/rasterize_polygon.h"

namespace Plim {

namespace {

platform::Blend BlendOf(DrawMode mode) {
  switch (mode) {
    case DrawMode::additive:
      return platform::Blend::additive;
    case DrawMode::multiply:
      return platform::Blend::multiply;
    case DrawMode::normal:
      break;
  }
  return platform::Blend::alpha;
}

}  // namespace

// The picture keeps a reference to the display and uses its pixels, so the display must outlive
// it.
DDImage::DDImage(platform::Display& display) : display_(display), textures_(display) {
  SetSize(display.width(), display.height());
  std::fill_n(PixelBits(), static_cast<std::size_t>(PixelWidth()) * PixelHeight(), Color().PackArgb());
  MarkPixelsDirty();
}

std::uint32_t* DDImage::PixelBits() {
  return display_.pixels();
}

const std::uint32_t* DDImage::PixelBits() const {
  return display_.pixels();
}

// To be called after writing through PixelBits, so that the display takes the new pixels over.
void DDImage::MarkPixelsDirty() {
  display_.write_back();
  PixelsChanged();
}

void DDImage::EraseArea(const Rect& area) {
  // The frame has no clear pixels, so erasing means painting it with the default colour.
  FillArea(area, Color());
}

void DDImage::FillArea(const Rect& area, const Color& color, DrawMode mode) {
  if (!display_.accelerated()) return MemoryImage::FillArea(area, color, mode);
  const Rect box = IntersectRect(area, Bounds());
  if (box.IsEmpty()) return;
  vertices_.clear();
  const std::uint32_t argb = color.PackArgb();
  // A corner's low bit means right and its high bit means bottom; 0, 1, 2 and 2, 1, 3 are the
  // box's two triangles. For a box at 10, 20 of 100 by 30, corner 3 lies at 110, 50.
  for (const int corner : {0, 1, 2, 2, 1, 3}) {
    vertices_.push_back({static_cast<float>(box.x + (corner & 1) * box.width),
                         static_cast<float>(box.y + (corner >> 1) * box.height), 0, 0, argb});
  }
  DrawTriangles(nullptr, box, mode);
}

void DDImage::CopyAtF(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                      const Color& color, DrawMode mode) {
  // At whole coordinates pixels fall on pixels and one plain cell will do. In between, smoothing
  // would mix in neighbours from beside the part, so the edges need guarding.
  const bool on_pixels = x == std::floor(x) && y == std::floor(y);
  const Matrix3x3 place{{{1, 0, x}, {0, 1, y}, {0, 0, 1}}};
  if (!DrawPart(source, part, place, on_pixels ? Edge::exact : Edge::sharp, clip, {color, mode})) {
    MemoryImage::CopyAtF(source, x, y, part, clip, color, mode);
  }
}

void DDImage::CopyStretched(const Image& source, const Rect& target, const Rect& part, const Rect& clip,
                            const Color& color, DrawMode mode, bool quick) {
  // An empty part would make the scale below divide by zero.
  if (part.IsEmpty() || target.IsEmpty()) return;
  const Matrix3x3 place{
      {{static_cast<float>(target.width) / static_cast<float>(part.width), 0, static_cast<float>(target.x)},
       {0, static_cast<float>(target.height) / static_cast<float>(part.height), static_cast<float>(target.y)},
       {0, 0, 1}}};
  if (!DrawPart(source, part, place, Edge::sharp, clip, {color, mode})) {
    MemoryImage::CopyStretched(source, target, part, clip, color, mode, quick);
  }
}

void DDImage::CopyRotated(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                          const Color& color, DrawMode mode, double angle, float center_x, float center_y,
                          float scale) {
  const float cosine = scale * static_cast<float>(std::cos(angle));
  const float sine = scale * static_cast<float>(std::sin(angle));
  // The centre is counted from the part's corner and stays in place: the matrix takes it to x +
  // center_x, y + center_y, whatever the angle and scale. As y runs downwards, positive angles
  // turn the picture counter-clockwise.
  const Matrix3x3 place{{{cosine, sine, x + center_x - cosine * center_x - sine * center_y},
                         {-sine, cosine, y + center_y + sine * center_x - cosine * center_y},
                         {0, 0, 1}}};
  if (!DrawPart(source, part, place, Edge::fading, clip, {color, mode})) {
    MemoryImage::CopyRotated(source, x, y, part, clip, color, mode, angle, center_x, center_y, scale);
  }
}

std::vector<DDImage::Cut> DDImage::CutSide(int begin, int size, Edge edge) {
  const auto from = static_cast<float>(begin);
  const auto to = static_cast<float>(begin + size);
  if (edge == Edge::exact) return {{from, from, 1}, {to, to, 1}};
  const float outside = edge == Edge::fading ? 0.5f : 0;
  const float alpha = edge == Edge::fading ? 0 : 1;
  // For a side from 8 to 38, sharp lines lie at 8, 8.5, 37.5 and 38, with the texels 8.5, 8.5,
  // 37.5 and 37.5. The outer cells thus repeat the middle of the outermost pixel, and smoothing
  // can't reach beyond it. Fading moves the outer lines to 7.5 and 38.5 with no alpha, which gives
  // a ramp one pixel wide.
  return {{from - outside, from + 0.5f, alpha},
          {from + 0.5f, from + 0.5f, 1},
          {to - 0.5f, to - 0.5f, 1},
          {to + outside, to - 0.5f, alpha}};
}

bool DDImage::DrawPart(const Image& source, const Rect& part, const Matrix3x3& place, Edge edge,
                       const Rect& clip, const Brush& brush) {
  if (!display_.accelerated()) return false;
  const Rect taken = IntersectRect(part, source.Bounds());
  // Nothing to draw counts as done; false would send the caller to memory for no reason.
  if (taken.IsEmpty()) return true;

  const std::vector<Cut> columns = CutSide(taken.x, taken.width, edge);
  const std::vector<Cut> rows = CutSide(taken.y, taken.height, edge);
  const auto vertex = [&](const Cut& column, const Cut& row) {
    // Positions count from the corner of the part as it was asked for, not as it was cut. With a
    // part beginning at -5, the source's column 0 lands at 5, where it belongs.
    const Point at = place.MapVector(
        {column.position - static_cast<float>(part.x), row.position - static_cast<float>(part.y)});
    Color color = brush.color;
    // The smaller alpha wins, so that a corner fades along both sides.
    color.alpha = static_cast<int>(static_cast<float>(color.alpha) * std::min(column.alpha, row.alpha));
    return platform::DeviceVertex{at.x, at.y, column.texel / static_cast<float>(source.PixelWidth()),
                                  row.texel / static_cast<float>(source.PixelHeight()), color.PackArgb()};
  };
  vertices_.clear();
  // Four lines each way make nine cells and 54 vertices; exact edges make one cell and six.
  for (std::size_t y = 1; y < rows.size(); ++y) {
    for (std::size_t x = 1; x < columns.size(); ++x) {
      for (const int corner : {0, 1, 2, 2, 1, 3}) {
        vertices_.push_back(vertex(columns[x - 1 + (corner & 1)], rows[y - 1 + (corner >> 1)]));
      }
    }
  }
  return DrawTriangles(&source, clip, brush.mode);
}

void DDImage::DrawPolygon(const Image* source, std::span<const PolygonVertex> vertices, const Rect& clip,
                          const PolygonStyle& style) {
  if (!display_.accelerated()) return MemoryImage::DrawPolygon(source, vertices, clip, style);
  vertices_.clear();
  // The vertices form a strip: from the third on, each makes a triangle with the two before it, so
  // five give three triangles.
  for (std::size_t i = 2; i < vertices.size(); ++i) {
    for (const PolygonVertex& vertex : vertices.subspan(i - 2, 3)) {
      Color color = style.color;
      if (style.vertex_colors) {
        const Color tint = Color::FromPackedAlpha(vertex.color, static_cast<int>(vertex.color >> 24));
        // Channels are multiplied as parts of 255: 200 tinted with 128 gives 100.
        color = {color.red * tint.red / 255, color.green * tint.green / 255, color.blue * tint.blue / 255,
                 color.alpha * tint.alpha / 255};
      }
      // The rasteriser looks at the pixels' corners, the device at their middles.
      vertices_.push_back({vertex.x + 0.5f, vertex.y + 0.5f, vertex.u, vertex.v, color.PackArgb()});
    }
  }
  if (!DrawTriangles(source, clip, DrawMode::normal)) MemoryImage::DrawPolygon(source, vertices, clip, style);
}

PixelFormat DDImage::TriangleFormat() const {
  return PixelFormat::rgb888;
}

bool DDImage::DrawTriangles(const Image* source, const Rect& clip, DrawMode mode) {
  const platform::Texture* texture = source ? textures_.Find(*source, mode == DrawMode::multiply) : nullptr;
  const Rect box = IntersectRect(clip, Bounds());
  // A missing source is fine and means plain colour, but a source without a texture is trouble,
  // and the device isn't asked then. The flag stays set until someone clears it.
  if ((source && !texture) ||
      !display_.draw_triangles(vertices_, texture, BlendOf(mode), {box.x, box.y, box.width, box.height})) {
    had_trouble = true;
    return false;
  }
  PixelsChanged();
  return true;
}

}  // namespace Plim
