/*
 * Paints a second pointer in the other of two pictures. mirrored turns the mouse position into a
 * place within its own window and carries that over to the other window; draw adds the picture of
 * the current cursor there, unless something else has hidden or replaced it.
 */
#include "gui/play_field/differences_cursor.h"

#include <cmath>

#include "gui/play_field/game_desktop.h"

namespace zarno::game::gui {

std::optional<math::Point2<float>> DifferencesCursor::mirrored() const {
  const logic::Game& game = desktop_.game();
  if (game.play_params().play_mode != logic::PlayMode::search_differences) return {};
  const math::Point2<float> mouse = game.mouse_position();
  const int here = game.windows().index_at(mouse);
  // The windows are numbered 0 and 1, so 1 - here is the other one. A negative index means that
  // the mouse is in neither.
  const logic::LevelWindow* const there = here < 0 ? nullptr : game.windows().at(1 - here);
  if (!there) return {};
  return there->to_level(game.windows().at(here)->to_local(mouse));
}

void DifferencesCursor::draw(const Plim::Graphics& graphics) const {
  const CursorManager& cursors = desktop_.screen_system().cursor_manager();
  const CursorManager::CursorData& cursor = cursors.current_cursor();
  if (!cursor.picture || !cursors.system_cursor_shown() || desktop_.ghosts().present()) return;
  if (desktop_.game().editor_mode() != logic::Game::EditorMode::play || !desktop_.on_top_screen()) return;
  if (const auto point = mirrored()) {
    graphics.PasteImage(*cursor.picture, static_cast<int>(std::lround(point->x)) - cursor.offset.x,
                        static_cast<int>(std::lround(point->y)) - cursor.offset.y);
  }
}

}  // namespace zarno::game::gui
