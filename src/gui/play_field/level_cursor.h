#pragma once

#include <optional>

namespace zarno::game::gui {

class GameDesktop;

// What the pointer looks like over a level: what the thing under it offers, a fist for ghosts, or nothing at
// all after a foul that hides it.
class LevelCursor {
 public:
  explicit LevelCursor(GameDesktop& desktop) : desktop_(desktop) {}
  ~LevelCursor() { on_deactivated(); }

  void on_activated();
  void on_deactivated();
  void update();

  // A level begins, and with it its time.
  void reset();
  // For so many seconds of play, after those for which it is hidden already.
  void hide(float seconds);

 private:
  void choose();

  GameDesktop& desktop_;
  std::optional<float> hidden_until_;  // the level's play time
};

}  // namespace zarno::game::gui
