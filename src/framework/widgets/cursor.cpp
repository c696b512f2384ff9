#include "framework/widgets/cursor.h"

#include <optional>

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
    case CursorNumber::arrow:
      break;
  }
  return platform::SystemCursor::arrow;
}

}  // namespace

void Cursor::SetWindow(platform::Window* window) {
  window_ = window;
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
  if (picture != pictures_.end() && (custom_ || number_ == CursorNumber::picture)) {
    const Image& image = *picture->second.image;
    window_->set_cursor(image.PixelBits(), image.PixelWidth(), image.PixelHeight(), picture->second.hot_spot);
    Show(true);
  } else {
    if (system) window_->set_cursor(*system);
    Show(system.has_value());
  }
}

void Cursor::Show(bool on) {
  if (on != hidden_) return;
  hidden_ = !on;
  window_->show_cursor(on);
}

}  // namespace Plim
