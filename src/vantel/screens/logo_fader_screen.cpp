/*
 * Steps through the logos by the time that on_play() adds up and draws the current one with a
 * light worked out from that same time.
 */
#include "vantel/screens/logo_fader_screen.h"

#include <algorithm>
#include <utility>

namespace zarno::vantel {
namespace {

// In seconds.
constexpr float fade_time = 0.5f;
constexpr float hold_time = 1.5f;
constexpr float logo_time = fade_time + hold_time + fade_time;

}  // namespace

void LogoFaderScreen::on_play(float dt) {
  if (current_ < logos_.size()) {
    time_ += dt;
    if (time_ >= logo_time) {
      time_ = 0;
      ++current_;
    }
  }
  if (current_ == logos_.size()) {
    // Taken out before the call, since every later step comes here again.
    if (const auto finished = std::exchange(on_finished_, nullptr)) finished();
  }
}

void LogoFaderScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  if (current_ == logos_.size()) return;
  const Plim::Image& logo = *logos_[current_];
  // The nearer end decides: 0.25 s after the start or before the end gives 0.25 / 0.5 = 0.5, so
  // alpha 128.
  const float light = std::clamp(std::min(time_, logo_time - time_) / fade_time, 0.f, 1.f);
  graphics.UseColor({255, 255, 255, static_cast<int>(light * 255 + 0.5f)});
  graphics.UseImageTint(true);
  graphics.PasteImage(logo, (dimensions().width - logo.PixelWidth()) / 2,
                      (dimensions().height - logo.PixelHeight()) / 2);
}

}  // namespace zarno::vantel
