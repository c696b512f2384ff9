#pragma once

#include "lib/math/geometry.h"

namespace zarno::game::gui {

class GameDesktop;

// Moves the view along the scene: while the pointer is near an edge, while an arrow key is held, and by
// itself when there is something to be shown.
class Camera {
 public:
  explicit Camera(GameDesktop& desktop) : desktop_(desktop) {}

  void hold_left(bool held) { left_held_ = held; }
  void hold_right(bool held) { right_held_ = held; }
  // So many pixels; to the right when it is positive.
  void glide(float distance) { glide_left_ = distance; }
  // The keys count as released. What is to be shown is shown in the end.
  void release_keys() { left_held_ = right_held_ = false; }
  void stop();

  void update(float dt);
  // The screen without the interface's panel where that takes up a whole side.
  math::Rect2<int> play_area() const;

 private:
  GameDesktop& desktop_;
  bool left_held_ = false;
  bool right_held_ = false;
  float glide_left_ = 0;
};

}  // namespace zarno::game::gui
