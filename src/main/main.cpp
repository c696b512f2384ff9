#include <algorithm>
#include <cmath>
#include <cstdio>
#include <string>

#include "platform/display.h"
#include "platform/window.h"

namespace {

std::uint32_t lamplight(double light) {
  const auto part = [light](double full) {
    return static_cast<std::uint32_t>(std::min(255.0, full * light));
  };
  return part(255) << 16 | part(190) << 8 | part(110);
}

// A dark attic under its rafters. The pointer carries the lantern.
void draw_attic(std::uint32_t* frame, int width, int height, platform::Point lantern) {
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const double across = std::abs(x - width / 2);
      const bool roof = y < 80 + 0.9 * across;
      const bool floor = y > height - 150;
      const int board = roof    ? static_cast<int>(y - 0.9 * across + 2000) % 90
                        : floor ? (y - height + 150) * 3 % 100
                                : (x + 4000) % 128;
      const double wood = (roof ? 0.5 : floor ? 0.75 : 0.6) * (board < 5 ? 0.45 : 1.0);
      const double distance = std::hypot(x - lantern.x, y - lantern.y);
      const double glow = 0.08 + 0.9 * std::exp(-distance * distance / 60000.0);
      frame[y * width + x] = lamplight(wood * glow + std::exp(-distance * distance / 150.0));
    }
}

}  // namespace

int main() {
  std::string error;
  const auto window = platform::Window::open({.title = "The Lantern Attic"}, error);
  const auto display = window ? platform::Display::open(*window, {}, error) : nullptr;
  if (!display) {
    std::fprintf(stderr, "%s\n", error.c_str());
    return 1;
  }
  for (bool open = true; open;) {
    draw_attic(display->pixels(), display->width(), display->height(), window->cursor_position());
    display->present();
    window->wait(100);
    while (const auto event = window->poll())
      open = open && event->kind != platform::EventKind::close_request;
  }
}
