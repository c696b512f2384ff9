#pragma once

#include <memory>

#include "gui/play_field/basic_renderer.h"
#include "gui/play_field/ghosts/ghost.h"

namespace zarno::game::gui {

class GameDesktop;

// A ghost that has come over the scene. It grows, then clicks can drive it away; each one that hits makes it
// rush. The time that it steals counts for the level's result.
class GhostRenderer final : public BasicGameRenderer {
 public:
  GhostRenderer(GameDesktop& desktop, std::shared_ptr<Ghost> ghost);

  // It can be hit.
  bool alive() const { return !expired() && ghost_->is_grown() && life_ > 0; }
  void on_click(math::Point2<int> point);

  bool expired() const override { return ghost_->gone(); }
  void update(float dt) override;
  void draw(const Plim::Graphics& graphics) override;

 private:
  bool is_hit(math::Point2<int> point) const;
  void rush(float dt);
  void slide_life_bar();

  GameDesktop& desktop_;
  std::shared_ptr<Ghost> ghost_;
  std::shared_ptr<const Plim::Image> life_bar_;
  std::shared_ptr<const Plim::Image> life_bar_background_;
  float speed_;  // while nobody hits it
  float life_ = 1;
  float speed_factor_ = 1;
  float rush_time_ = 0;        // seconds to come at full speed
  int life_bar_offset_ = 150;  // how far below its place, in pixels
};

}  // namespace zarno::game::gui
