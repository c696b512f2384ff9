/*
 * Draws the fading snapshot in horizontal strips, each shifted sideways by a sine of its height.
 * update() moves the phase on and shrinks the amplitude as the base class's progress grows;
 * draw_screen() only uses them, with the pen already set by the base.
 */
#include "gui/effects/wave_push_screen_effect.h"

#include <algorithm>
#include <cmath>

#include "gui/config.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

float setting(const char* name) {
  return vantel::common_skin().float_value("menu/wave_push_screen_effect", name);
}

}  // namespace

// A strip is at least one pixel high, because the loop in draw_screen() steps by segment_height_
// and would not advance by zero.
WavePushScreenEffect::WavePushScreenEffect(vantel::BasicScreen& screen)
    : FaderPushScreenEffect(screen, setting("fade_time")),
      segment_height_(std::max(static_cast<int>(setting("segment_height")), 1)),
      wave_speed_(setting("wave_speed")),
      wave_amplitude_max_(setting("wave_amplitude_max")),
      wave_stretching_(setting("wave_stretching")) {}

void WavePushScreenEffect::start() {
  FaderPushScreenEffect::start();
  phase_ = 0;
  amplitude_ = 0;
  // This must follow the base start(), which sets the progress back to 0.
  if (!config::acceleration_3d.value()) finish();
}

bool WavePushScreenEffect::update(float dt) {
  phase_ += wave_speed_ * dt;
  amplitude_ = (1 - progress()) * wave_amplitude_max_;
  return FaderPushScreenEffect::update(dt);
}

void WavePushScreenEffect::draw_screen(const Plim::Graphics& graphics, const Plim::Image& image) const {
  for (int y = 0; y < image.PixelHeight(); y += segment_height_) {
    // The last strip takes what is left: 8 rows at y 760 for height 768 and strips of 10.
    const int height = std::min(segment_height_, image.PixelHeight() - y);
    const float shift = amplitude_ * std::sin(phase_ + wave_stretching_ * static_cast<float>(y));
    graphics.PasteImagePartAt(image, shift, static_cast<float>(y), {0, y, image.PixelWidth(), height});
  }
}

}  // namespace zarno::game::gui
