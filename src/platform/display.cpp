/*
 * Keeps one frame as an SDL texture and shows it letterboxed in a window. With acceleration the
 * frame is a render target that triangles are drawn into, and the pixel vector holds what was last
 * read back; otherwise the vector is the frame itself and is uploaded at each showing. An event
 * watch sets a flag when the device loses its targets, and showing then fails until the frame has
 * been made again. A display is handed out only when its renderer and frame could both be made.
 */
#include "platform/display.h"

#include <SDL.h>

#include <atomic>
#include <vector>

#include "platform/sdl_window.h"
#include "platform/window_geometry.h"

namespace platform {

namespace {

struct Release {
  void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};

using RendererPointer = std::unique_ptr<SDL_Renderer, Release>;
using TexturePointer = std::unique_ptr<SDL_Texture, Release>;

// SDL_RenderGeometryRaw steps through the vertices by this size: five members of 4 bytes, without
// padding.
static_assert(sizeof(DeviceVertex) == 20);

SDL_BlendMode blend_mode(Blend blend) {
  // Colour becomes source x frame + 0, alpha 0 x source + 1 x frame: a source of half brightness
  // halves the frame's colour and leaves its alpha alone.
  static const SDL_BlendMode multiply =
      SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ZERO, SDL_BLENDOPERATION_ADD,
                                 SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);
  switch (blend) {
    case Blend::none:
      return SDL_BLENDMODE_NONE;
    case Blend::alpha:
      return SDL_BLENDMODE_BLEND;
    case Blend::additive:
      return SDL_BLENDMODE_ADD;
    case Blend::multiply:
      return multiply;
  }
  return SDL_BLENDMODE_NONE;
}

class SdlTexture final : public Texture {
 public:
  SdlTexture(TexturePointer texture, int width, int height)
      : texture_(std::move(texture)), width_(width), height_(height) {}

  bool update(const std::uint32_t* pixels) override {
    return SDL_UpdateTexture(texture_.get(), nullptr, pixels, width_ * 4) == 0;
  }
  int width() const override { return width_; }
  int height() const override { return height_; }
  SDL_Texture* native() const { return texture_.get(); }

 private:
  TexturePointer texture_;
  int width_;
  int height_;
};

// The frame is a texture: the device draws into it, or it receives the frame from memory at every showing.
class SdlDisplay final : public Display {
 public:
  SdlDisplay(Window& window, const DisplayOptions& options, std::string& error)
      : window_(sdl_window(window)), options_(options), pixels_(std::size_t(options.width) * options.height) {
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    // Without this the "software" window surface is itself drawn by the accelerated device.
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    const Uint32 device =
        options.accelerated ? SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE : SDL_RENDERER_SOFTWARE;
    const Uint32 sync = options.vertical_sync ? SDL_RENDERER_PRESENTVSYNC : 0;
    renderer_.reset(SDL_CreateRenderer(window_, -1, device | sync));
    if (!renderer_ || !create_frame()) {
      error = SDL_GetError();
      // create_frame can fail in its upload with the texture already made; dropping it makes
      // is_open report the failure.
      frame_.reset();
      return;
    }
    // The watch keeps this object's address, so the object must stay where it is until the
    // destructor has removed the watch.
    SDL_AddEventWatch(notice_loss, this);
  }

  ~SdlDisplay() override { SDL_DelEventWatch(notice_loss, this); }

  bool is_open() const { return frame_ != nullptr; }

  int width() const override { return options_.width; }
  int height() const override { return options_.height; }
  bool accelerated() const override { return options_.accelerated; }

  void set_vertical_sync(bool on) override { SDL_RenderSetVSync(renderer_.get(), on); }

  int refresh_rate() const override {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &mode);
    // SDL gives 0 for an unknown rate, and a failed query leaves the 0 set above.
    return mode.refresh_rate > 0 ? mode.refresh_rate : 60;
  }

  std::uint32_t* pixels() override {
    if (accelerated()) {
      // SDL reads from the current target, so the frame must be chosen first, or the window's
      // pixels would come back.
      SDL_SetRenderTarget(renderer_.get(), frame_.get());
      SDL_RenderReadPixels(renderer_.get(), nullptr, SDL_PIXELFORMAT_ARGB8888, pixels_.data(), width() * 4);
    }
    return pixels_.data();
  }

  void write_back() override {
    // A display in memory needs nothing here, because present uploads its pixels anyway.
    if (accelerated()) upload();
  }

  std::unique_ptr<Texture> create_texture(int width, int height, bool smooth) override {
    if (!accelerated()) return nullptr;
    TexturePointer texture(SDL_CreateTexture(renderer_.get(), SDL_PIXELFORMAT_ARGB8888,
                                             SDL_TEXTUREACCESS_STATIC, width, height));
    if (!texture) return nullptr;
    SDL_SetTextureScaleMode(texture.get(), smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    return std::make_unique<SdlTexture>(std::move(texture), width, height);
  }

  bool draw_triangles(std::span<const DeviceVertex> vertices, const Texture* texture, Blend blend,
                      const ClipBox& clip) override {
    if (!accelerated()) return false;
    // present leaves the window as the target, so the frame is chosen anew for each drawing.
    SDL_SetRenderTarget(renderer_.get(), frame_.get());
    const SDL_Rect box{clip.x, clip.y, clip.width, clip.height};
    // Nothing can show through an empty box, which counts as drawn.
    if (clip.width <= 0 || clip.height <= 0) return true;
    SDL_RenderSetClipRect(renderer_.get(), &box);

    colors_.clear();
    // The words are ARGB while SDL_Color takes red, green, blue, alpha: 0x80FF4000 becomes 255,
    // 64, 0, 128.
    for (const DeviceVertex& vertex : vertices)
      colors_.push_back({Uint8(vertex.color >> 16), Uint8(vertex.color >> 8), Uint8(vertex.color),
                         Uint8(vertex.color >> 24)});
    SDL_Texture* picture = texture ? static_cast<const SdlTexture*>(texture)->native() : nullptr;
    // SDL takes the blend mode of geometry from the texture when there is one and from the
    // renderer otherwise.
    if (picture)
      SDL_SetTextureBlendMode(picture, blend_mode(blend));
    else
      SDL_SetRenderDrawBlendMode(renderer_.get(), blend_mode(blend));
    constexpr int stride = sizeof(DeviceVertex);
    // Without indices, each three vertices in turn make a triangle. Positions and texture
    // coordinates are read from the caller's array, colours from the converted one.
    return SDL_RenderGeometryRaw(renderer_.get(), picture, &vertices.data()->x, stride, colors_.data(),
                                 sizeof(SDL_Color), &vertices.data()->u, stride,
                                 static_cast<int>(vertices.size()), nullptr, 0, 0) == 0;
  }

  bool present() override {
    if (lost_) return false;
    if (!accelerated() && !upload()) return false;
    SDL_Renderer* renderer = renderer_.get();
    Point window{};
    if (SDL_SetRenderTarget(renderer, nullptr) != 0 ||
        SDL_GetRendererOutputSize(renderer, &window.x, &window.y) != 0)
      return false;
    const Box picture = letterbox(window, {width(), height()});
    const SDL_Rect place{picture.x, picture.y, picture.width, picture.height};
    // The clear covers the whole window and so paints the bars around the picture black.
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    if (SDL_RenderClear(renderer) != 0 || SDL_RenderCopy(renderer, frame_.get(), nullptr, &place) != 0)
      return false;
    SDL_RenderPresent(renderer);
    return true;
  }

  bool restore() override {
    // Cleared before the frame is made, so that a loss reported meanwhile stays noted and the next
    // present fails.
    lost_ = false;
    if (create_frame()) return true;
    // Set again so that present goes on refusing after a failed attempt.
    lost_ = true;
    return false;
  }

 private:
  // SDL may call a watch on another thread than the one that draws, hence the atomic flag. It
  // ignores what a watch returns.
  static int notice_loss(void* display, SDL_Event* event) {
    if (event->type == SDL_RENDER_TARGETS_RESET || event->type == SDL_RENDER_DEVICE_RESET)
      static_cast<SdlDisplay*>(display)->lost_ = true;
    return 0;
  }

  bool create_frame() {
    frame_.reset(SDL_CreateTexture(
        renderer_.get(), accelerated() ? SDL_PIXELFORMAT_ARGB8888 : SDL_PIXELFORMAT_RGB888,
        accelerated() ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STREAMING, width(), height()));
    if (!frame_) return false;
    SDL_SetTextureBlendMode(frame_.get(), SDL_BLENDMODE_NONE);
    SDL_SetTextureScaleMode(frame_.get(), SDL_ScaleModeLinear);
    // A new target's contents are undefined, so the pixels in memory fill it: zeros at first,
    // later what was last read back or, without acceleration, the frame itself.
    return upload();
  }

  bool upload() { return SDL_UpdateTexture(frame_.get(), nullptr, pixels_.data(), width() * 4) == 0; }

  SDL_Window* window_;
  DisplayOptions options_;
  RendererPointer renderer_;
  // Declared after the renderer so that it is destroyed first; destroying a renderer frees its
  // textures too.
  TexturePointer frame_;
  std::vector<std::uint32_t> pixels_;
  // A member only so that its storage is reused from one drawing to the next.
  std::vector<SDL_Color> colors_;
  std::atomic<bool> lost_ = false;
};

}  // namespace

std::unique_ptr<Display> Display::open(Window& window, const DisplayOptions& options, std::string& error) {
  auto display = std::make_unique<SdlDisplay>(window, options, error);
  if (!display->is_open()) return nullptr;
  return display;
}

}  // namespace platform
