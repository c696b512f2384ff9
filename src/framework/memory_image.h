#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "framework/color.h"
#include "framework/draw_mode.h"
#include "framework/image.h"

namespace Plim {

struct Matrix3x3;
struct PolygonVertex;

inline constexpr Color white{255, 255, 255};

// A picture that can be drawn into. Everything drawn is cut to the picture; a source is multiplied by the
// colour given, whose alpha fades it. Drawing a picture into itself is allowed only where the parts are
// apart.
class MemoryImage : public Image {
 public:
  MemoryImage() = default;
  // Transparent black.
  MemoryImage(int width, int height);
  MemoryImage(std::vector<std::uint32_t> pixels, int width, int height);
  // A copy of the pixels and the grid.
  explicit MemoryImage(const Image& other);
  MemoryImage(const MemoryImage& other);
  MemoryImage& operator=(const MemoryImage& other);

  // Drops the pixels and takes the new size, transparent black.
  void CreateBlank(int width, int height);
  void AssignBits(const std::uint32_t* pixels, int width, int height);

  // Whoever writes pixels calls MarkPixelsDirty afterwards.
  virtual std::uint32_t* PixelBits();
  const std::uint32_t* PixelBits() const override;
  virtual void MarkPixelsDirty();

  void EraseAll();
  void EraseArea(const Rect& area);

  virtual void FillArea(const Rect& area, const Color& color, DrawMode mode = DrawMode::normal);
  virtual void DrawLine(int x0, int y0, int x1, int y1, const Rect& clip, const Color& color,
                        DrawMode mode = DrawMode::normal);

  virtual void CopyAt(const Image& source, int x, int y, const Rect& part, const Color& color = white,
                      DrawMode mode = DrawMode::normal);
  // Between whole pixels the source is blended smoothly.
  virtual void CopyAtF(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                       const Color& color = white, DrawMode mode = DrawMode::normal);
  // Quick takes the nearest pixel; otherwise every source pixel has its share.
  virtual void CopyStretched(const Image& source, const Rect& target, const Rect& part, const Rect& clip,
                             const Color& color = white, DrawMode mode = DrawMode::normal,
                             bool quick = false);
  // Turned by radians, counter-clockwise on the screen, about a centre given from the part's top left corner.
  virtual void CopyRotated(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                           const Color& color, DrawMode mode, double angle, float center_x, float center_y);

  // Through the triangle rasteriser, always in the normal mode. The part's middle lands on (x, y), moved by
  // the matrix.
  virtual void CopyTransformed(const Image& source, float x, float y, const Matrix3x3& matrix,
                               const Rect& clip, const Color& color, const Rect& part, bool bilinear);
  // Three vertices a triangle, all moved by (dx, dy); without a source they are filled with their colours.
  virtual void CopyTriangles(const Image* source, std::span<const PolygonVertex> vertices, const Rect& clip,
                             const Color& color, float dx, float dy, bool bilinear);

 private:
  std::vector<std::uint32_t> pixels_;
};

}  // namespace Plim
