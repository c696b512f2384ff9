#pragma once

#include <memory>
#include <string>

#include "framework/dd_image.h"
#include "platform/display.h"

namespace Plim {

// What the player sees: the frame, drawn in memory or by the accelerated device, and its way to the window.
// Belongs to the main thread.
class DDInterface {
 public:
  // Closes the display and opens it as asked; when the accelerated device can't be had, the frame is drawn in
  // memory. False when that fails too; ErrorText then tells why. The window must outlive the display.
  bool Open(platform::Window& window, platform::DisplayOptions options);
  void Close();

  // The only answer to whether the accelerated device draws.
  bool IsAccelerated() const { return display_ && display_->accelerated(); }
  void SetVerticalSync(bool on) {
    if (display_) display_->set_vertical_sync(on);
  }
  // In hertz; 60 while no display is open.
  int RefreshRate() const { return display_ ? display_->refresh_rate() : 60; }

  // The picture that stands for the frame; none while no display is open.
  DDImage* ScreenImage() { return screen_.get(); }

  // False when the display was lost: Restore until that succeeds, then draw everything again.
  bool PresentScreen() { return display_ && display_->present(); }
  bool Restore();

  // Since the last clearing the accelerated device has failed to draw something.
  bool HadTrouble() const { return had_trouble_ || (screen_ && screen_->had_trouble); }
  void ClearTrouble();

  const std::string& ErrorText() const { return error_; }

 private:
  std::unique_ptr<platform::Display> display_;
  std::unique_ptr<DDImage> screen_;
  std::string error_;
  bool had_trouble_ = false;  // on displays that were closed
};

}  // namespace Plim
