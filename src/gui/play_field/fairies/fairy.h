#pragma once

#include <memory>

#include "gui/play_field/basic_renderer.h"
#include "gui/play_field/motion/smooth_movement.h"
#include "logic/game/game_packet_client.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {

class GameDesktop;

// A fairy comes in over the edge of the screen, flies about for a while and leaves again. Whoever clicks her
// sends her to the tip, which then has been charged a good deal more.
class Fairy final : public BasicGameRenderer {
 public:
  explicit Fairy(GameDesktop& desktop);
  ~Fairy() override;

  // Her middle.
  math::Point2<float> position() const { return movement_.position(); }
  // One frame for each cell of the picture; null when she has none.
  const std::shared_ptr<const Plim::Image>& picture() const { return body_.image(); }
  // The cell that is on the screen.
  int frame() const { return body_.current_frame(); }

  bool expired() const override { return !picture() || movement_.arrived(); }
  void update(float dt) override;
  void draw(const Plim::Graphics& graphics) override;

 private:
  void on_click(logic::GameActionData_OnClick& click);
  math::Point2<float> tip() const;

  GameDesktop& desktop_;
  logic::GamePacketClient client_;
  SmoothMovement movement_;
  vantel::AnimationSpot body_;
  std::shared_ptr<const Plim::Image> halo_;
  float speed_;
  float leaving_time_;  // the level's play time
  bool caught_ = false;
};

// Comes with the action `fairy_appeared`. The fairy is gone once she has left the screen or reached the tip.
struct GameActionData_Fairy {
  std::weak_ptr<const Fairy> fairy;
};

}  // namespace zarno::game::gui
