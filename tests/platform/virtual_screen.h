#pragma once

#include <sys/types.h>

#include <cstdint>
#include <string>
#include <vector>

// A screen of the test's own, with a window manager, on which nothing else stands. DISPLAY names it while it
// lives.
class VirtualScreen {
 public:
  VirtualScreen(int width, int height);
  ~VirtualScreen();
  VirtualScreen(const VirtualScreen&) = delete;
  VirtualScreen& operator=(const VirtualScreen&) = delete;

  // Moves, clicks and types as a person would; the words are those of xdotool.
  void act(const std::string& actions) const;

  // What is seen in a box of the screen, as 0xRRGGBB.
  std::vector<std::uint32_t> look(int x, int y, int width, int height) const;

 private:
  void wait_for_window_manager() const;

  pid_t server_ = -1;
  pid_t window_manager_ = -1;
};
