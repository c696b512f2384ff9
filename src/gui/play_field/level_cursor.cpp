/*
 * Picks the pointer for a level in each step and hides the system cursor for a time after a foul.
 * update() first lets a spent hiding end, then chooses a shape, but only while the desktop is
 * enabled and on top. The end of the hiding outlives on_deactivated(), which shows the cursor for
 * other screens, so on_activated() can hide it again.
 */
#include "gui/play_field/level_cursor.h"

#include <algorithm>

#include "gui/play_field/game_desktop.h"
#include "logic/config.h"

namespace zarno::game::gui {

using logic::CursorKind;

void LevelCursor::on_activated() {
  if (hidden_until_) desktop_.screen_system().cursor_manager().show_system_cursor(false);
}

// Whatever comes now has the plain pointer.
void LevelCursor::on_deactivated() {
  CursorManager& cursors = desktop_.screen_system().cursor_manager();
  cursors.select_cursor(CursorKind::pointer);
  if (hidden_until_) cursors.show_system_cursor(true);
  cursors.set_alpha(255);
}

void LevelCursor::hide(float seconds) {
  if (!hidden_until_) desktop_.screen_system().cursor_manager().show_system_cursor(false);
  // Times add up: hide(5) at play time 40 ends at 45, and another hide(5) at 42 moves that to 50.
  hidden_until_ = hidden_until_.value_or(desktop_.game().play_time()) + seconds;
}

void LevelCursor::reset() {
  if (!hidden_until_) return;
  hidden_until_.reset();
  desktop_.screen_system().cursor_manager().show_system_cursor(true);
}

void LevelCursor::update() {
  if (hidden_until_ && desktop_.game().play_time() >= *hidden_until_) reset();
  if (desktop_.enabled() && desktop_.on_top_screen()) choose();
}

void LevelCursor::choose() {
  CursorManager& cursors = desktop_.screen_system().cursor_manager();
  const logic::Game& game = desktop_.game();
  const Ghosts& ghosts = desktop_.ghosts();
  if (desktop_.editor() && game.editor_mode() == logic::Game::EditorMode::marking) {
    cursors.select_cursor(desktop_.editor()->cursor_kind());
  } else if (game.is_paused()) {
    cursors.select_cursor(CursorKind::pointer);
  } else if (!ghosts.present()) {
    cursors.select_cursor(game.cursor_kind());
  } else {
    cursors.select_cursor(ghosts.cursor_kind());
  }
  if (desktop_.session().foul().fouls_type == core::FoulsType::cursor_hide) {
    // Goes from opaque with no bad clicks to nothing at error_for_foul; the clamp is for those
    // beyond it.
    const float left = 1 - game.bad_clicks() / logic::config::error_for_foul.value();
    cursors.set_alpha(static_cast<int>(std::clamp(left, 0.0f, 1.0f) * 255));
  }
}

}  // namespace zarno::game::gui
