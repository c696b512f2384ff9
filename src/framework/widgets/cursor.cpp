/*
 * Chooses what the pointer looks like in one window: a picture, a pointer of the system's, or
 * nothing. The setters store their part of the state and call Apply, which decides anew from the
 * number, the pictures and the custom switch. Without a window the state is only kept, and it
 * takes effect once SetWindow is given one.
 */
#include "framework/widgets/cursor.h"

#include <algorithm>
#include <optional>

#include "framework/memory_image.h"

namespace Plim {

namespace {

std::optional<platform::SystemCursor> SystemCursorOf(CursorNumber number) {
  switch (number) {
    case CursorNumber::hand:
      return platform::SystemCursor::hand;
    case CursorNumber::text:
      return platform::SystemCursor::text;
    case CursorNumber::forbidden:
      return platform::SystemCursor::forbidden;
    case CursorNumber::dragging:
    case CursorNumber::size_all:
      return platform::SystemCursor::size_all;
    case CursorNumber::size_diagonal_up:
      return platform::SystemCursor::size_diagonal_up;
    case CursorNumber::size_vertical:
      return platform::SystemCursor::size_vertical;
    case CursorNumber::size_diagonal_down:
      return platform::SystemCursor::size_diagonal_down;
    case CursorNumber::size_horizontal:
      return platform::SystemCursor::size_horizontal;
    case CursorNumber::wait:
      return platform::SystemCursor::wait;
    case CursorNumber::none:
    case CursorNumber::picture:
      return std::nullopt;
    // Leaves the switch for the return below, which also serves a number outside the list.
    case CursorNumber::arrow:
      break;
  }
  return platform::SystemCursor::arrow;
}

}  // namespace

void Cursor::SetWindow(platform::Window* window) {
  window_ = window;
  // A new window is taken to show its pointer, so Show has to hide it there again if need be.
  hidden_ = false;
  Apply();
}

void Cursor::SetCursorNumber(CursorNumber number) {
  if (number == number_) return;
  number_ = number;
  Apply();
}

void Cursor::SetCustomCursorsEnabled(bool on) {
  custom_ = on;
  Apply();
}

void Cursor::SetPicture(CursorNumber number, std::shared_ptr<const Image> picture, platform::Point hot_spot) {
  if (picture) {
    pictures_[number] = {std::move(picture), hot_spot};
  } else {
    pictures_.erase(number);
  }
  Apply();
}

void Cursor::SetTextArea(const Rect& area) {
  if (window_) window_->set_text_area({area.x, area.y, area.width, area.height});
}

void Cursor::Apply() {
  if (!window_) return;
  const auto picture = pictures_.find(number_);
  const auto system = SystemCursorOf(number_);
  // The number called picture shows its picture even while custom cursors are off, as it has no
  // system pointer to fall back on.
  if (picture != pictures_.end() && (custom_ || number_ == CursorNumber::picture)) {
    ShowPicture(picture->second);
  } else {
    if (system) window_->set_cursor(*system);
    Show(system.has_value());
  }
}

void Cursor::ShowPicture(const Picture& picture) {
  const double scale = std::max(window_->scale(), 1.0);  // a small pointer is hard to find
  // Cuts off fractions: at a scale of 1.5 a length of 32 becomes 48, and a hot spot at 5 moves to
  // 7.
  const auto scaled = [&](int length) { return static_cast<int>(length * scale); };
  const Rect whole = picture.image->Bounds();
  MemoryImage shown(scaled(whole.width), scaled(whole.height));
  shown.CopyStretched(*picture.image, shown.Bounds(), whole, shown.Bounds());
  window_->set_cursor(shown.PixelBits(), shown.PixelWidth(), shown.PixelHeight(),
                      {scaled(picture.hot_spot.x), scaled(picture.hot_spot.y)});
  Show(true);
}

void Cursor::Show(bool on) {
  // Equal values mean a change, as one says shown and the other hidden. Otherwise the window
  // already is as asked.
  if (on != hidden_) return;
  hidden_ = !on;
  window_->show_cursor(on);
}

}  // namespace Plim
