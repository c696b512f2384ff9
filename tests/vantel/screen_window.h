/*
 * Drives a ScreenSystem without a real window. Input goes to the widgets at once and is also
 * queued in the input router, which passes it on in the next step(). A step then lets the screens
 * calculate and paints them into a picture in memory, from which tests read pixels.
 */
#pragma once

#include "framework/widget_window.h"
#include "platform/keys.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::vantel {

// Screens without a window on a desktop, and a player whose deeds they hear in the next step.
class ScreenWindow {
 public:
  ScreenWindow() { widgets_.SetSize(1024, 768); }

  ScreenSystem& screens() { return screens_; }
  const Plim::MemoryImage& picture() const { return picture_; }
  // Row y starts at y * 1024, so (10, 1) is entry 1034. The mask drops the alpha, and x must lie
  // in 0 to 1023 and y in 0 to 767.
  std::uint32_t pixel(int x, int y) const { return picture_.PixelBits()[y * 1024 + x] & 0xFFFFFF; }

  void step(int count = 1) {
    for (; count > 0; --count) {
      widgets_.FlushDeferredDeletes();
      widgets_.TickAll();
      // Delivered before calculate(), so that screens pushed or closed by a handler change in this
      // same step and the picture painted last shows the result.
      screens_.input_router().deliver();
      screens_.calculate(0.033f);
      widgets_.PaintDirty(picture_, false);
    }
  }

  void move(int x, int y) {
    position_ = {x, y};
    widgets_.HandleMouseMotion(x, y);
    hear({.kind = platform::EventKind::mouse_move});
  }
  void press(int clicks = 1) {
    widgets_.HandleMousePress(position_.x, position_.y, Plim::MouseButton::left, clicks);
    hear({.kind = platform::EventKind::mouse_down, .double_click = clicks == 2});
  }
  void release() {
    widgets_.HandleMouseRelease(position_.x, position_.y, Plim::MouseButton::left);
    hear({.kind = platform::EventKind::mouse_up});
  }
  void click(int x, int y) {
    move(x, y);
    press();
    release();
  }
  void press_key(int key) {
    widgets_.HandleKeyPress(key);
    hear({.kind = platform::EventKind::key_down, .key = key});
    widgets_.HandleKeyRelease(key);
    hear({.kind = platform::EventKind::key_up, .key = key});
  }
  void type(std::u16string_view text) {
    for (const char16_t unit : text) {
      widgets_.HandleTypedChar(unit);
      hear({.kind = platform::EventKind::character, .unit = unit});
    }
  }
  // Overwrites the event's coordinates with the last place given to move(), which is why callers
  // leave them out.
  void hear(platform::Event event) {
    event.x = position_.x;
    event.y = position_.y;
    screens_.input_router().add(event);
  }

 private:
  // The order matters: widgets_ is built on cursor_ and screens_ on widgets_, and they are
  // destroyed the other way round.
  Plim::Cursor cursor_;
  Plim::WidgetManager widgets_{cursor_};
  Plim::MemoryImage picture_{1024, 768};
  platform::Point position_{0, 0};
  ScreenSystem screens_{widgets_};
};

}  // namespace zarno::vantel
