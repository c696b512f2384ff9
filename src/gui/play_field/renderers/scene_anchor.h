#pragma once

#include "logic/game/scene.h"

namespace zarno::game::gui {

// Keeps an effect at its place in the scene when the view moves.
class SceneAnchor {
 public:
  // The game must live longer.
  SceneAnchor(const logic::Game& game, const logic::PlacePosition& position)
      : game_(game), position_(position), last_(logic::scene_point(game_, position_)) {}

  // Since the last call, on the screen.
  math::Vector2<float> movement() {
    const math::Point2<float> before = last_;
    last_ = logic::scene_point(game_, position_);
    return last_ - before;
  }

 private:
  const logic::Game& game_;
  logic::PlacePosition position_;
  math::Point2<float> last_;
};

}  // namespace zarno::game::gui
