#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "gui/mini_games/rotamo/rotamo_settings.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::rotamo {

// One of the things that lie in rows and columns. It lies there, twinkles now and then, grows lively when it
// is about to be removed, and disappears. Where it is its board or its line knows.
class RotamoElement {
 public:
  using Images = std::function<std::shared_ptr<Plim::Image>(const std::string& name)>;

  // The settings must live longer.
  RotamoElement(const RotamoSettings& settings, int kind, const Images& images);

  int kind() const { return kind_; }
  // The same for all elements of a game.
  math::Dimensions2<int> cell_size() const { return spot(RotamoState::normal0).dimensions(); }

  void set_highlighted(bool highlighted) { highlighted_ = highlighted; }
  void set_hinted(bool hinted) { hinted_ = hinted; }
  void disappear() { set_state(RotamoState::disappear); }
  bool disappearing() const { return state_ == RotamoState::disappear; }
  bool has_disappeared() const { return disappearing() && !spot(state_).playing(); }

  void update(float dt);
  // In the cell with this corner.
  void draw(const Plim::Graphics& graphics, Point2<int> corner) const;

 private:
  const vantel::AnimationSpot& spot(RotamoState state) const {
    return spots_[static_cast<std::size_t>(state)];
  }
  vantel::AnimationSpot& spot(RotamoState state) { return spots_[static_cast<std::size_t>(state)]; }
  void set_state(RotamoState state);
  void wait_for_twinkle();
  bool shows_hint() const;
  void draw_spot(const Plim::Graphics& graphics, const vantel::AnimationSpot& spot, Point2<int> corner,
                 bool additive = false) const;

  const RotamoSettings& settings_;
  int kind_;
  std::array<vantel::AnimationSpot, 4> spots_;  // by the states
  vantel::AnimationSpot hint_spot_;
  RotamoState state_ = RotamoState::normal0;
  bool highlighted_ = false;
  bool hinted_ = false;
  float idle_time_ = 0;  // until it twinkles
};

}  // namespace zarno::rotamo
