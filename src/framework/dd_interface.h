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
  // Closes the display before and opens it as asked; when the accelerated device can't be had, the frame is
  // drawn in memory. False when that fails too; ErrorText then tells why. Must close before the window.
  bool Open(platform::Window& window, const platform::DisplayOptions& options);
  void Close();

  // The only answer to whether the accelerated device draws.
  bool IsAccelerated() const { return display_ && display_->accelerated(); }
  int RefreshRate() const;  // hertz, at least 60
  void SetVerticalSync(bool on);

  // The picture that stands for the frame; none while no display is open.
  DDImage* ScreenImage() { return screen_.get(); }

  // False when the display was lost: Restore until that succeeds, then draw everything again.
  bool PresentScreen();
  bool Restore();

  // The accelerated device has failed to draw something since the last clearing.
  bool HadTrouble() const;
  void ClearTrouble();

  const std::string& ErrorText() const { return error_; }

 private:
  std::unique_ptr<platform::Display> display_;
  std::unique_ptr<DDImage> screen_;
  std::string error_;
};

}  // namespace Plim
