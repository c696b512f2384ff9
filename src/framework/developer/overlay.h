#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/memory_image.h"
#include "platform/window.h"

namespace Plim {

// Small print over the corner of the frame for whoever works on the game: how many frames a second there are,
// or where the pointer is.
class Overlay {
 public:
  bool IsOn() const { return on_; }
  void Toggle(std::uint32_t now);
  // Frames a second and the pointer's place take turns.
  void SwitchMode(std::uint32_t now);

  // `remaining` is shown above the rest, unless it is empty.
  void Draw(MemoryImage& screen, std::uint32_t now, platform::Point pointer, const std::u16string& remaining);

 private:
  void CountFrame(std::uint32_t now);

  bool on_ = false;
  bool shows_pointer_ = false;
  std::uint32_t count_start_ = 0;
  std::uint32_t frames_ = 0;
  std::uint32_t frames_a_second_ = 0;
};

// Lines in a black box, its lower right corner at (right, bottom). Returns the box.
Rect DrawNote(MemoryImage& screen, const std::vector<std::u16string>& lines, int right, int bottom);

}  // namespace Plim
