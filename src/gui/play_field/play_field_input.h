#pragma once

#include "vantel/events/event.h"

namespace zarno::game::gui {

class GameDesktop;

// What the player does on the play field. A click belongs to the ghosts first, then to whoever listens in the
// session, and to the rules last.
class PlayFieldInput {
 public:
  explicit PlayFieldInput(GameDesktop& desktop) : desktop_(desktop) {}

  bool filter_event(const vantel::Event&) const { return true; }
  bool on_event(const vantel::Event& event);

 private:
  bool on_key_press(int key);
  void on_developer_key(int key);
  void on_click();

  GameDesktop& desktop_;
};

}  // namespace zarno::game::gui
