/*
 * Keeps a screen's enabled and active states and calls the matching hook only when one changes.
 */
#include "vantel/stack/screen.h"

#include "vantel/stack/screen_system.h"

namespace zarno::screens {

bool Screen::is_top() const {
  return system_.top_screen() == this;
}

void Screen::set_enabled(bool enabled) {
  if (enabled == enabled_) return;
  // Stored before the hook runs, so setting the same state again from there returns at once.
  enabled_ = enabled;
  if (enabled) {
    on_enabled();
  } else {
    on_disabled();
  }
}

void Screen::set_active(bool active) {
  if (active == active_) return;
  active_ = active;
  if (active) {
    on_activated();
  } else {
    on_deactivated();
  }
}

}  // namespace zarno::screens
