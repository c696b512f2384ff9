#include "gui/play_field/ghosts/ghost_renderer.h"

namespace zarno::game::gui {

std::shared_ptr<GhostRenderer> make_ghost_renderer(GameDesktop&, std::shared_ptr<Ghost>) {
  return nullptr;
}

}  // namespace zarno::game::gui
