/*
 * Opens, replaces and restores the display together with the picture drawn on it, and remembers
 * the device's trouble across displays.
 */
#include "framework/dd_interface.h"

#include "lib/log.h"

namespace Plim {

bool DDInterface::Open(platform::Window& window, platform::DisplayOptions options) {
  Close();
  error_.clear();
  display_ = platform::Display::open(window, options, error_);
  if (!display_ && options.accelerated) {
    zarno::log_error("No accelerated drawing: " + error_);
    options.accelerated = false;
    display_ = platform::Display::open(window, options, error_);
  }
  if (!display_) return false;
  screen_ = std::make_unique<DDImage>(*display_);
  return true;
}

void DDInterface::Close() {
  // The screen takes its own flag with it, so trouble is saved first. The screen must go before
  // the display it refers to.
  had_trouble_ = HadTrouble();
  screen_.reset();
  display_.reset();
}

void DDInterface::ClearTrouble() {
  had_trouble_ = false;
  if (screen_) screen_->had_trouble = false;
}

bool DDInterface::Restore() {
  if (!display_) return false;
  // The textures are dropped even if restoring fails; they are made anew when next needed.
  screen_->ForgetTextures();
  return display_->restore();
}

}  // namespace Plim
