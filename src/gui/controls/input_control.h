#pragma once

#include <functional>

#include "vantel/controls/control.h"

namespace zarno::game::gui {

// Tells a screen what the player does anywhere on it that no control has answered, and leaves it to the
// others. It comes after the controls in its parent.
class InputControl final : public vantel::Control {
 public:
  explicit InputControl(vantel::Control& parent) : Control(parent) {}

  std::function<void(int key)> on_key_press;
  std::function<void()> on_select_press;
  std::function<void()> on_select_release;
  std::function<void()> on_context_press;
  std::function<void()> on_context_release;

 protected:
  bool filter_event(const vantel::Event&) const override { return true; }
  bool on_event(const vantel::Event& event) override;
};

}  // namespace zarno::game::gui
