/*
 * Ghosts taken from the interface's panel become renderers that are handed to the desktop, while
 * the list here holds weak references only. A ghost is present until its renderer is destroyed,
 * which can be later than the moment it stops being alive.
 */
#include "gui/play_field/ghosts/ghosts.h"

#include <algorithm>

#include "gui/play_field/game_desktop.h"
#include "gui/play_field/ghosts/ghost_renderer.h"
#include "lib/config/config_value.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<float> kick_time("game/@ghost_kick_time", 0.5f);  // seconds

}  // namespace

void Ghosts::release_one() {
  std::shared_ptr<Ghost> ghost = desktop_.interface().take_ghost();
  if (!ghost) return;
  const auto renderer = std::make_shared<GhostRenderer>(desktop_, std::move(ghost));
  // Expired entries are removed only here and in clear(), so the other methods have to allow for
  // them.
  std::erase_if(ghosts_, [](const auto& one) { return one.expired(); });
  ghosts_.push_back(renderer);
  desktop_.add_renderer(renderer);
}

bool Ghosts::present() const {
  return std::ranges::any_of(ghosts_, [](const auto& ghost) { return !ghost.expired(); });
}

void Ghosts::click(math::Point2<int> point) {
  // The loop runs over a copy, so a click that leads to a change of the list can't upset it.
  for (const auto& one : std::vector(ghosts_)) {
    if (const auto ghost = one.lock()) ghost->on_click(point);
  }
}

void Ghosts::note_hit() {
  last_hit_ = desktop_.game().play_time();
}

std::optional<logic::CursorKind> Ghosts::cursor_kind() const {
  using logic::CursorKind;
  // With a kick time of 0.5, a hit at 10.0 keeps this cursor up to 10.5, even if no ghost is left.
  if (last_hit_ && desktop_.game().play_time() <= *last_hit_ + kick_time.value())
    return CursorKind::ghost_inside;
  const bool any_alive = std::ranges::any_of(ghosts_, [](const auto& one) {
    const auto ghost = one.lock();
    return ghost && ghost->alive();
  });
  return any_alive ? CursorKind::ghost_outside : CursorKind::pointer;
}

}  // namespace zarno::game::gui
