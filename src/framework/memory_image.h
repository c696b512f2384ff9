#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "framework/color.h"
#include "framework/draw_mode.h"
#include "framework/image.h"

namespace Plim {

struct Matrix3x3;
struct PolygonVertex;
enum class PixelFormat;

inline constexpr Color white{255, 255, 255};

// A picture that can be drawn into. Everything drawn is cut to the picture and its clip rectangle; a source
// is multiplied by the colour given, whose alpha fades it. A picture can't be drawn into itself.
class MemoryImage : public Image {
 public:
  MemoryImage();
  // Transparent black.
  MemoryImage(int width, int height);
  MemoryImage(std::vector<std::uint32_t> pixels, int width, int height);
  // A copy of the pixels, the grid and the file's name.
  explicit MemoryImage(const Image& other);
  MemoryImage(const MemoryImage& other);
  MemoryImage& operator=(const MemoryImage& other);
  ~MemoryImage() override;

  // Drops the pixels and takes the new size, transparent black.
  void CreateBlank(int width, int height);
  void AssignBits(const std::uint32_t* pixels, int width, int height);

  // Whoever writes pixels calls MarkPixelsDirty afterwards.
  virtual std::uint32_t* PixelBits();
  const std::uint32_t* PixelBits() const override;
  virtual void MarkPixelsDirty();

  // Left becomes right, top becomes bottom, or both.
  void Mirror(bool horizontally, bool vertically);

  void EraseAll() { EraseArea(Bounds()); }
  virtual void EraseArea(const Rect& area);
  virtual void FillArea(const Rect& area, const Color& color, DrawMode mode = DrawMode::normal);

  void CopyAt(const Image& source, int x, int y, const Rect& part, const Color& color = white,
              DrawMode mode = DrawMode::normal) {
    CopyAtF(source, static_cast<float>(x), static_cast<float>(y), part, Bounds(), color, mode);
  }
  // Between whole pixels the source's neighbours are mixed.
  virtual void CopyAtF(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                       const Color& color = white, DrawMode mode = DrawMode::normal);
  // Quick takes the nearest pixel; otherwise every source pixel has its share.
  virtual void CopyStretched(const Image& source, const Rect& target, const Rect& part, const Rect& clip,
                             const Color& color = white, DrawMode mode = DrawMode::normal,
                             bool quick = false);
  // Scaled, and turned by radians counter-clockwise on the screen, about a centre given from the part's top
  // left corner.
  virtual void CopyRotated(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                           const Color& color, DrawMode mode, double angle, float center_x, float center_y,
                           float scale = 1);

  // The part, centred on the origin, goes through the matrix and is then moved by (x, y).
  void CopyTransformed(const Image& source, float x, float y, const Matrix3x3& matrix, const Rect& part,
                       const Rect& clip, const Color& color = white, bool bilinear = false);
  // Three vertices a triangle, all moved by (dx, dy). They tint the source with their colours, unless these
  // are 0; without a source only the colours are drawn.
  void CopyTriangles(const Image* source, std::span<const PolygonVertex> vertices, float dx, float dy,
                     const Rect& clip, const Color& color = white, bool bilinear = false);

  // Calls `visit` with every picture that exists; none goes meanwhile.
  static void VisitAll(const std::function<void(std::vector<const MemoryImage*>)>& visit);

 protected:
  struct PolygonStyle {
    Color color;
    bool bilinear;
    bool vertex_colors;
  };
  // A strip of triangles.
  virtual void DrawPolygon(const Image* source, std::span<const PolygonVertex> vertices, const Rect& clip,
                           const PolygonStyle& style);
  // How triangles drawn in memory treat the pixels.
  virtual PixelFormat TriangleFormat() const;

 private:
  std::vector<std::uint32_t> pixels_;
};

}  // namespace Plim
