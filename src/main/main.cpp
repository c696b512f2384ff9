#include <cstdio>
#include <string>

#include "platform/display.h"
#include "platform/window.h"

int main() {
  std::string error;
  const auto window = platform::Window::open({.title = "The Lantern Attic"}, error);
  const auto display = window ? platform::Display::open(*window, {}, error) : nullptr;
  if (!display) {
    std::fprintf(stderr, "%s\n", error.c_str());
    return 1;
  }
  for (bool open = true; open;) {
    window->wait(100);
    while (const auto event = window->poll())
      open = open && event->kind != platform::EventKind::close_request;
    display->present();
  }
}
