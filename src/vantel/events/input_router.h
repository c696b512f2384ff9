#pragma once

#include <bitset>
#include <memory>
#include <optional>
#include <vector>

#include "platform/window.h"
#include "vantel/events/event.h"

namespace zarno::vantel {

class Control;
class ControlWidget;
class ScreenSystem;

// Brings what the player does to the controls of the screens, once in every step. Screens hear it from the
// top of the stack down, a control's children before the control, children in the order in which they came.
// All that want the event get it; the first that answers it marks it as handled for the others. While the
// screens are changing, every event comes as handled, so that nothing is done twice.
class InputRouter {
 public:
  explicit InputRouter(ScreenSystem& screens) : screens_(screens) {}

  // Keeps what the window reports for the next step.
  void add(const platform::Event& event);
  void deliver();

  // Where the pointer was last seen in the window; while an event is answered, where it was then.
  Point2<int> cursor_position() const { return cursor_.value_or(newest_.position); }
  // Whether the button is down that presses things, heard by a control or not.
  bool is_select_held() const { return held_buttons_[0]; }

 private:
  using Hearers = std::vector<std::shared_ptr<ControlWidget>>;

  void release_everything();
  void send(Event event);
  static void find_hearers(const Control& control, const Event& event, Hearers& hearers);

  ScreenSystem& screens_;
  std::vector<Event> waiting_;
  std::bitset<256> held_keys_;
  std::bitset<3> held_buttons_;
  struct {
    Point2<int> position{0, 0};
    bool in_window = false;
  } newest_;
  std::optional<Point2<int>> cursor_;
  Hearers pointed_;  // those that heard the last position
};

}  // namespace zarno::vantel
