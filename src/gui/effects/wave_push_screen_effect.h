#pragma once

#include "gui/effects/fader_push_screen_effect.h"

namespace zarno::game::gui {

// The screen fades in like something seen through moving water, which comes to rest. Without an accelerated
// device it is there at once.
class WavePushScreenEffect final : public FaderPushScreenEffect {
 public:
  explicit WavePushScreenEffect(vantel::BasicScreen& screen);

  void start() override;
  bool update(float dt) override;

 protected:
  void draw_screen(const Plim::Graphics& graphics, const Plim::Image& image) const override;

 private:
  int segment_height_;
  float wave_speed_;
  float wave_amplitude_max_;
  float wave_stretching_;
  float phase_ = 0;
  float amplitude_ = 0;
};

}  // namespace zarno::game::gui
