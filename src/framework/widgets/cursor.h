#pragma once

#include <map>
#include <memory>

#include "framework/image.h"
#include "platform/window.h"

namespace Plim {

enum class CursorNumber {
  arrow,
  hand,
  dragging,
  text,
  forbidden,
  size_all,
  size_diagonal_up,
  size_vertical,
  size_diagonal_down,
  size_horizontal,
  wait,
  none,
  picture,  // none either, unless it has a picture
};

// The look of the pointer. Every number has a pointer of the system's, and may have a picture as well, which
// is shown while custom cursors are on.
class Cursor {
 public:
  // From now on the pointer shows in this window; none when it goes.
  void SetWindow(platform::Window* window);

  CursorNumber GetCursorNumber() const { return number_; }
  void SetCursorNumber(CursorNumber number);

  bool CustomCursorsEnabled() const { return custom_; }
  void SetCustomCursorsEnabled(bool on);
  // The hot spot is the pixel of the picture that points. Without a picture the system's pointer shows again.
  void SetPicture(CursorNumber number, std::shared_ptr<const Image> picture, platform::Point hot_spot);

  // Anew when the window has another size: pictures grow with it.
  void Apply();

  // Where the player writes, for input methods that show something there.
  void SetTextArea(const Rect& area);

 private:
  struct Picture {
    std::shared_ptr<const Image> image;
    platform::Point hot_spot;
  };

  void ShowPicture(const Picture& picture);
  void Show(bool on);

  platform::Window* window_ = nullptr;
  CursorNumber number_ = CursorNumber::arrow;
  bool custom_ = false;
  bool hidden_ = false;
  std::map<CursorNumber, Picture> pictures_;
};

}  // namespace Plim
