#pragma once

#include "framework/widgets/widget.h"
#include "vantel/controls/control.h"

namespace zarno::vantel {

// Carries a control in the window's tree. The control may go first.
class ControlWidget final : public Plim::Widget {
 public:
  explicit ControlWidget(Control& owner) : control(&owner) { mouse_visible = false; }

  Control* control;

 protected:
  void Paint(Plim::Graphics& graphics) override {
    if (control) control->draw(graphics);
  }
};

// None for a widget that carries no control.
inline Control* control_of(const Plim::Widget& widget) {
  const auto* const carrier = dynamic_cast<const ControlWidget*>(&widget);
  return carrier ? carrier->control : nullptr;
}

}  // namespace zarno::vantel
