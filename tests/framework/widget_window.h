#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <string_view>

#include "framework/widgets/widget_manager.h"

namespace Plim {

// Fails unless what was drawn piece by piece looks as if everything had been drawn at once. The manager must
// have nothing left to draw.
inline void ExpectFullyDrawn(WidgetManager& widgets, const MemoryImage& screen, bool quick_stretch = false) {
  MemoryImage whole(screen.PixelWidth(), screen.PixelHeight());
  whole.FillArea(whole.Bounds(), {255, 0, 255});
  ASSERT_FALSE(widgets.PaintDirty(whole, quick_stretch)) << "something hasn't been drawn yet";
  widgets.InvalidateAll();
  widgets.PaintDirty(whole, quick_stretch);
  const auto count = static_cast<std::ptrdiff_t>(screen.PixelWidth()) * screen.PixelHeight();
  const std::uint32_t* seen = screen.PixelBits();
  const std::uint32_t* wanted = const_cast<const MemoryImage&>(whole).PixelBits();
  const auto is_equal = [](std::uint32_t a, std::uint32_t b) { return (a & 0xFFFFFF) == (b & 0xFFFFFF); };
  const auto place = std::mismatch(seen, seen + count, wanted, is_equal).first - seen;
  EXPECT_EQ(place, count) << "first difference at " << place % screen.PixelWidth() << ", "
                          << place / screen.PixelWidth();
}

// Widgets without a window on a desktop, and a player. After everything that the player does an update runs
// and a frame is drawn, which is compared with a full one.
class WidgetWindow {
 public:
  explicit WidgetWindow(int width = 400, int height = 300) : screen_(width, height) {
    widgets_.SetSize(width, height);
  }

  WidgetManager& Widgets() { return widgets_; }
  const MemoryImage& Screen() const { return screen_; }
  Cursor& GetCursor() { return cursor_; }

  void Step(int updates = 1) {
    for (int i = 0; i < updates; ++i) {
      widgets_.FlushDeferredDeletes();
      widgets_.TickAll();
      widgets_.PaintDirty(screen_, false);
      ExpectFullyDrawn(widgets_, screen_);
    }
  }

  void Move(int x, int y) {
    mouse_ = {x, y};
    widgets_.HandleMouseMotion(x, y);
    Step();
  }
  // Where the pointer is.
  void Press(MouseButton button = MouseButton::left, int clicks = 1) {
    widgets_.HandleMousePress(mouse_.x, mouse_.y, button, clicks);
    Step();
  }
  void Release(MouseButton button = MouseButton::left) {
    widgets_.HandleMouseRelease(mouse_.x, mouse_.y, button);
    Step();
  }
  void Click(int x, int y) {
    Move(x, y);
    Press();
    Release();
  }

  void HoldKey(int key) {
    widgets_.HandleKeyPress(key);
    Step();
  }
  void ReleaseKey(int key) {
    widgets_.HandleKeyRelease(key);
    Step();
  }
  void PressKey(int key) {
    HoldKey(key);
    ReleaseKey(key);
  }
  void Type(std::u16string_view text) {
    for (const char16_t unit : text) {
      widgets_.HandleTypedChar(unit);
      Step();
    }
  }

 private:
  Cursor cursor_;
  WidgetManager widgets_{cursor_};
  MemoryImage screen_;
  platform::Point mouse_{0, 0};
};

}  // namespace Plim
