#pragma once

#include "gui/play_field/renderers/earnings.h"
#include "gui/play_field/renderers/effect.h"
#include "gui/play_field/renderers/stars.h"
#include "logic/places/interpolators_manager.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {

class GameDesktop;

// A coin that flies from the mouse to the score, strewing sparks. The player gets what it is worth when it
// lands.
class Coin final : public Effect {
 public:
  Coin(GameDesktop& desktop, int worth);

  bool visible_in_pause() const override { return true; }
  void draw(const Plim::Graphics& graphics) override { coin_.draw(graphics); }
  // The sparks, which lie below every coin.
  void draw_shadow(const Plim::Graphics& graphics) override { sparks_.draw(graphics); }
  void on_finished() override;

 private:
  void play(float dt) override;
  bool is_over() const override { return flight_.finished(); }

  void plan_flight();
  void plan_sparks();
  void strew_spark();
  math::Point2<float> middle() const { return math::Point2<float>{} + flight_.position(); }

  GameDesktop& desktop_;
  Earnings earnings_;
  vantel::AnimationSpot coin_;

  logic::InterpolatorsManager flight_;  // in the time that it would take at the first speed
  float first_speed_;                   // pixels a second
  float speed_;
  float acceleration_;

  Stars sparks_;
  std::vector<float> spark_times_;  // the next one last
  float time_ = 0;
};

}  // namespace zarno::game::gui
