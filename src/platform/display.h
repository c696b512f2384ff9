#pragma once

// What is shown in a window. There is one frame, at the design size; it keeps its pixels from one showing to
// the next and is always shown whole. It can be drawn in memory by the program or by the accelerated device.

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace platform {

class Window;

enum class Blend {
  none,
  alpha,     // the source's alpha weighs source and frame
  additive,  // the source times its alpha is added
  multiply,  // the frame is multiplied by the source, whose alpha plays no part
};

struct DeviceVertex {
  float x, y;
  float u, v;           // 0 to 1 over the texture
  std::uint32_t color;  // ARGB, multiplied with the texture
};

struct ClipBox {
  int x, y, width, height;
};

// A picture on the accelerated device. It must go before its display.
class Texture {
 public:
  virtual ~Texture() = default;
  // Rows of `width` ARGB words from `pixels` replace the whole texture.
  virtual bool update(const std::uint32_t* pixels) = 0;
  virtual int width() const = 0;
  virtual int height() const = 0;
};

struct DisplayOptions {
  int width = 1024;
  int height = 768;
  bool accelerated = false;
  bool vertical_sync = true;
};

class Display {
 public:
  // None when the system can't give what was asked; `error` then tells why.
  static std::unique_ptr<Display> open(Window& window, const DisplayOptions& options, std::string& error);
  virtual ~Display() = default;

  virtual int width() const = 0;
  virtual int height() const = 0;
  virtual int refresh_rate() const = 0;  // hertz, never 0
  virtual bool accelerated() const = 0;
  // Whether `present` waits for the next refresh.
  virtual void set_vertical_sync(bool on) = 0;

  // Frame in memory: width x height ARGB words (the top byte is ignored). On an accelerated display this
  // reads the frame back; `write_back` then puts the changed words on it.
  virtual std::uint32_t* pixels() = 0;
  virtual void write_back() = 0;

  // Accelerated only; false or none on a display in memory.
  virtual std::unique_ptr<Texture> create_texture(int width, int height, bool smooth) = 0;
  // Three vertices a triangle; `texture` may be none.
  virtual bool draw_triangles(std::span<const DeviceVertex> vertices, const Texture* texture, Blend blend,
                              const ClipBox& clip) = 0;

  // Shows the frame, scaled to the window at the design aspect with black bars. False when it was lost: then
  // `restore` until that succeeds, make the textures anew and draw everything again.
  virtual bool present() = 0;
  virtual bool restore() = 0;
};

}  // namespace platform
