/*
 * Fades in a snapshot of a screen. start() has to come before on_draw(), since it makes the image
 * that is drawn, and update() takes progress_ to 1, which sets both the darkening and the opacity.
 */
#include "gui/effects/fader_push_screen_effect.h"

#include <algorithm>

#include "lib/profiler.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::game::gui {

FaderPushScreenEffect::FaderPushScreenEffect(vantel::BasicScreen& screen, float fade_time)
    : PushScreenEffect(screen), fade_time_(fade_time) {}

void FaderPushScreenEffect::start() {
  progress_ = 0;
  image_ = screen().create_screen_image();
}

bool FaderPushScreenEffect::update(float dt) {
  // A fade time of zero ends the effect at once instead of dividing. With 0.5 seconds, a dt of 0.1
  // adds 0.2.
  progress_ = fade_time_ > 0 ? std::min(progress_ + dt / fade_time_, 1.0f) : 1;
  return progress_ < 1;
}

void FaderPushScreenEffect::on_draw(Plim::Graphics& graphics) {
  const ProfileTimeMeasure measure("FaderPushScreenEffect::on_draw");
  darken(graphics, progress_);
  Plim::Graphics pen = graphics;
  const auto [x, y] = screen().control().position();
  pen.Offset(x, y);
  // The added 0.5 rounds to the nearest: progress 0.5 gives 128.
  pen.UseColor({255, 255, 255, static_cast<int>(progress_ * 255 + 0.5f)});
  pen.UseImageTint(true);
  draw_screen(pen, *image_);
}

void FaderPushScreenEffect::draw_screen(const Plim::Graphics& graphics, const Plim::Image& image) const {
  graphics.PasteImage(image, 0, 0);
}

}  // namespace zarno::game::gui
