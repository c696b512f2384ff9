#pragma once

#include <cstdint>
#include <span>

#include "framework/color.h"
#include "framework/pixel_texture.h"
#include "framework/rect.h"

namespace Plim {

// One corner of a triangle: where it lies on the target, in pixels, and which point of the
// texture lies there, from 0 (left, top) to 1 (right, bottom).
struct PolygonVertex {
  float x = 0;
  float y = 0;
  float u = 0;
  float v = 0;
  std::uint32_t color = 0xFFFFFFFF;  // 0xAARRGGBB
};

enum class PixelFormat {
  argb8888 = 0x8888,
  rgb888 = 0x888,  // 32 bits a pixel, the top byte always 255
  rgb565 = 0x565,
  rgb555 = 0x555,
};

// The pixels that triangles are drawn into.
struct RasterTarget {
  void* pixels = nullptr;
  int width = 0;
  int height = 0;
  int pitch = 0;  // bytes from one row to the next
  PixelFormat format = PixelFormat::argb8888;
};

struct RasterStyle {
  Color color = {255, 255, 255};  // tints everything that is drawn
  bool bilinear = false;          // mix the four nearest texels instead of taking one
  bool vertex_colors = false;     // tint with the colours of the vertices too
};

// Texture places are reckoned with 16 bits before the point; larger textures draw nothing.
inline constexpr int greatest_texture = 32767;

// Draws the vertices as a strip of triangles: four of them, in the order top left, top right,
// bottom left, bottom right, make a picture. Pixels are sampled at their whole coordinates; the
// last column and the last row of the clip rectangle are left alone. Without a texture only
// vertex colours draw anything.
void RasterizePolygon(std::span<const PolygonVertex> vertices, const PixelTexture* texture,
                      const RasterStyle& style, const Rect& clip, const RasterTarget& target);

}  // namespace Plim
