#pragma once

#include <vector>

#include "framework/memory_image.h"
#include "framework/texture_cache.h"
#include "platform/display.h"

namespace Plim {

// The frame as a picture, always opaque. On an accelerated display the device draws everything, and always
// smoothly; reading or writing the pixels is slow there. Belongs to the main thread.
class DDImage final : public MemoryImage {
 public:
  // The frame begins black.
  explicit DDImage(platform::Display& display);

  std::uint32_t* PixelBits() override;
  const std::uint32_t* PixelBits() const override;
  void MarkPixelsDirty() override;

  void EraseArea(const Rect& area) override;
  void FillArea(const Rect& area, const Color& color, DrawMode mode = DrawMode::normal) override;
  void CopyAtF(const Image& source, float x, float y, const Rect& part, const Rect& clip,
               const Color& color = white, DrawMode mode = DrawMode::normal) override;
  void CopyStretched(const Image& source, const Rect& target, const Rect& part, const Rect& clip,
                     const Color& color = white, DrawMode mode = DrawMode::normal,
                     bool quick = false) override;
  void CopyRotated(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                   const Color& color, DrawMode mode, double angle, float center_x, float center_y,
                   float scale = 1) override;

  // The device failed to draw something; what it could not draw was drawn in memory, where that is possible.
  bool had_trouble = false;

  // The device has lost its pictures.
  void ForgetTextures() { textures_.Clear(); }
  std::size_t CountTexturePixels(const Image& picture) const { return textures_.CountPixels(&picture); }
  // Of all that the device holds.
  std::size_t CountTexturePixels() const { return textures_.CountPixels(); }

 protected:
  void DrawPolygon(const Image* source, std::span<const PolygonVertex> vertices, const Rect& clip,
                   const PolygonStyle& style) override;
  PixelFormat TriangleFormat() const override;

 private:
  enum class Edge {
    exact,   // pixels fall on pixels
    sharp,   // the source ends where its part does, also between pixels
    fading,  // over one pixel
  };
  struct Brush {
    Color color;
    DrawMode mode;
  };

  // A picture is drawn as a grid whose outer cells repeat its outermost pixels, so that nothing beside the
  // part shows. These are the grid's lines across one side.
  struct Cut {
    float position, texel, alpha;
  };
  static std::vector<Cut> CutSide(int begin, int size, Edge edge);
  // False when the device can't; then memory has to.
  bool DrawPart(const Image& source, const Rect& part, const Matrix3x3& place, Edge edge, const Rect& clip,
                const Brush& brush);
  bool DrawTriangles(const Image* source, const Rect& clip, DrawMode mode);

  platform::Display& display_;
  TextureCache textures_;
  std::vector<platform::DeviceVertex> vertices_;
};

}  // namespace Plim
