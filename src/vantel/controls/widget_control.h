#pragma once

#include "vantel/controls/control.h"

namespace zarno::vantel {

// A control that is made of the window's own widgets, which answer the player by themselves.
class WidgetControl : public Control {
 public:
  using Control::Control;

 protected:
  // A press on it is no click on the screen.
  bool filter_event(const Event& event) const override { return event.kind == EventKind::select_press; }
  bool on_event(const Event& event) override { return !event.handled && contains(event.position); }
};

}  // namespace zarno::vantel
