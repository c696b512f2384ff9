#pragma once

#include "framework/memory_image.h"
#include "platform/display.h"

namespace Plim {

class TextureCache;

// The frame as a picture. On an accelerated display everything is drawn by the device; its pixels can still
// be read and written, which is slow.
class DDImage final : public MemoryImage {
 public:
  explicit DDImage(platform::Display& display);
  ~DDImage() override;

  std::uint32_t* PixelBits() override;
  const std::uint32_t* PixelBits() const override;
  void MarkPixelsDirty() override;

  void FillArea(const Rect& area, const Color& color, DrawMode mode) override;
  void DrawLine(int x0, int y0, int x1, int y1, const Rect& clip, const Color& color, DrawMode mode) override;
  void CopyAt(const Image& source, int x, int y, const Rect& part, const Color& color,
              DrawMode mode) override;
  void CopyAtF(const Image& source, float x, float y, const Rect& part, const Rect& clip, const Color& color,
               DrawMode mode) override;
  void CopyStretched(const Image& source, const Rect& target, const Rect& part, const Rect& clip,
                     const Color& color, DrawMode mode, bool quick) override;
  void CopyRotated(const Image& source, float x, float y, const Rect& part, const Rect& clip,
                   const Color& color, DrawMode mode, double angle, float center_x, float center_y) override;
  void CopyTransformed(const Image& source, float x, float y, const Matrix3x3& matrix, const Rect& clip,
                       const Color& color, const Rect& part, bool bilinear) override;
  void CopyTriangles(const Image* source, std::span<const PolygonVertex> vertices, const Rect& clip,
                     const Color& color, float dx, float dy, bool bilinear) override;

 private:
  platform::Display& display_;
  std::unique_ptr<TextureCache> textures_;
};

}  // namespace Plim
