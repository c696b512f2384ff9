/*
 * Draws small notes over the lower right corner of the frame and counts frames for them. Each call
 * of Draw counts as one frame, so it belongs in the frame's drawing once, with the time in
 * milliseconds; Toggle and SwitchMode start the count afresh.
 */
#include "framework/developer/overlay.h"

#include <algorithm>

#include "framework/graphics.h"
#include "framework/widgets/default_font.h"
#include "platform/text.h"

namespace Plim {

namespace {

constexpr int margin = 10;
constexpr int least_width = 60;

}  // namespace

Rect DrawNote(MemoryImage& screen, const std::vector<std::u16string>& lines, int right, int bottom) {
  const FontPtr font = DefaultFont(8);
  int width = least_width;
  for (const std::u16string& line : lines) width = std::max(width, font->TextWidth(line) + 4);
  const int height = font->LineAdvance() * static_cast<int>(lines.size()) + 4;
  const Rect box{right - width, bottom - height, width, height};
  Graphics pen(screen);
  pen.UseFont(font);
  pen.FillBox(box);
  pen.UseColor(white);
  // WriteText wants the base line, so the ascent is added to the rim of 2 pixels.
  int y = box.y + 2 + font->AscentPixels();
  for (const std::u16string& line : lines) {
    pen.WriteText(line, box.x + 2, y);
    y += font->LineAdvance();
  }
  return box;
}

void Overlay::Toggle(std::uint32_t now) {
  on_ = !on_;
  frames_ = frames_a_second_ = 0;
  count_start_ = now;
}

void Overlay::SwitchMode(std::uint32_t now) {
  // Off first, so that Toggle always turns it on.
  on_ = false;
  Toggle(now);
  shows_pointer_ = !shows_pointer_;
}

void Overlay::CountFrame(std::uint32_t now) {
  ++frames_;
  // Unsigned, so the difference is right even after the clock has wrapped around to 0.
  const std::uint32_t elapsed = now - count_start_;
  if (elapsed < 1000) return;
  // Rounded to the nearest: 60 frames in 1008 ms give (60000 + 504) / 1008 = 60, not 59.
  frames_a_second_ = (frames_ * 1000 + elapsed / 2) / elapsed;
  frames_ = 0;
  count_start_ = now;
}

void Overlay::Draw(MemoryImage& screen, std::uint32_t now, platform::Point pointer,
                   const std::u16string& remaining) {
  CountFrame(now);
  const std::string text = shows_pointer_ ? std::to_string(pointer.x) + "," + std::to_string(pointer.y)
                                          : "FPS: " + std::to_string(frames_a_second_);
  const int right = screen.PixelWidth() - margin;
  const Rect box = DrawNote(screen, {platform::to_wide(text)}, right, screen.PixelHeight() - margin);
  if (!remaining.empty()) DrawNote(screen, {remaining}, right, box.y - 5);
}

}  // namespace Plim
