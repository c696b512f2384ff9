/*
 * Moves the shown progress towards a target through an ApproachMotion and draws the bar shifted
 * left by the share that is still missing.
 */
#include "gui/mini_games/progress_bar.h"

#include <algorithm>

#include "vantel/skin/skin.h"

namespace zarno::game::gui {

using vantel::skin;

ProgressBar::ProgressBar(const std::string& skin_path)
    : image_(skin().image_ptr("data/gui/minigames/progress", true)),
      cover_(skin().image_ptr("data/gui/minigames/progress_patch", true)),
      right_end_(vantel::common_skin().position(skin_path)),
      motion_({.speed_max = skin().float_value(skin_path, "speed_max"),
               .acceleration = skin().float_value(skin_path, "accel"),
               .braking_path = skin().float_value(skin_path, "back_accel_path")},
              1) {}

void ProgressBar::update(float dt, float target) {
  progress_ = motion_.step(dt, progress_, std::min(target, 1.0f));
}

void ProgressBar::draw(const Plim::Graphics& graphics) const {
  if (progress_ == 0) return;
  if (image_) {
    const int width = image_->PixelWidth();
    // With a width of 200 and a progress of 0.25, 150 pixels are hidden; with the right end at 500
    // the picture starts at 150 instead of 300.
    const int hidden = static_cast<int>((1 - progress_) * static_cast<float>(width));
    graphics.PasteImage(*image_, right_end_.x - width - hidden, right_end_.y - image_->PixelHeight());
  }
  // Drawn last, as it has to lie over the bar.
  if (cover_) graphics.PasteImage(*cover_, 0, 0);
}

}  // namespace zarno::game::gui
