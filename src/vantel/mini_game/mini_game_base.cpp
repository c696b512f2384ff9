/*
 * Steps a mini game; while it is locked, its time and cursor hint stay as they are.
 */
#include "vantel/mini_game/mini_game_base.h"

namespace zarno::vantel {

void MiniGameBase::tick(float dt) {
  if (locked()) return;
  time_ += dt;
  // Cleared before on_update, which has to set it again in every step.
  cursor_hint_ = CursorHint::none;
  on_update(dt);
}

}  // namespace zarno::vantel
