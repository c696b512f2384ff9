#pragma once

#include <memory>

#include "gui/play_field/basic_renderer.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

class GameDesktop;
class Ghost;

// A ghost that has come over the scene. Clicks drive it away.
class GhostRenderer : public BasicGameRenderer {
 public:
  // It can be hit.
  virtual bool alive() const = 0;
  virtual void on_click(math::Point2<int> point) = 0;

 protected:
  using BasicGameRenderer::BasicGameRenderer;
};

std::shared_ptr<GhostRenderer> make_ghost_renderer(GameDesktop& desktop, std::shared_ptr<Ghost> ghost);

}  // namespace zarno::game::gui
