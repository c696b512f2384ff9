#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "framework/d3d_tester.h"
#include "framework/dd_interface.h"
#include "platform/window.h"

namespace Plim {

// The program's window and how the frame gets there: as a window or full screen, drawn by the accelerated
// device or in memory.
class MainWindow {
 public:
  struct Mode {
    bool windowed = true;
    bool accelerated = false;
  };

  // Hidden at first. Throws when there is no display at all.
  explicit MainWindow(const platform::WindowOptions& options);

  // Full screen is only remembered, not shown.
  bool stays_on_desktop = false;

  platform::Window& Native() { return *window_; }

  // A window that doesn't fit on the desktop is shown smaller, not full screen. Without an accelerated device
  // the frame is drawn in memory. Throws when that fails, too.
  void ChangeScreenMode(Mode mode);
  bool IsWindowed() const { return windowed_; }
  bool UsesDirect3D() const { return display_.IsAccelerated(); }
  int RefreshRate() const { return display_.RefreshRate(); }
  // Whether frames in a window wait for the display's refresh. Full screen they always do.
  void SetVerticalSync(bool on);
  bool FramesWait() const { return vertical_sync_ || !windowed_; }

  // Takes a moment; the display is closed meanwhile.
  const D3DTester& RunD3DTest();
  // None when there was no test.
  const std::optional<D3DTester>& TestResult() const { return test_; }
  // The accelerated device failed to draw something.
  bool HadTrouble() const { return display_.HadTrouble(); }

  DDImage& ScreenImage() { return *display_.ScreenImage(); }
  // False when the display was lost.
  bool Present();
  bool IsLost() const { return lost_; }
  // Tries now and then to get a lost display back; after that everything has to be drawn anew.
  bool Recover(std::uint32_t now);

 private:
  void OpenDisplay(bool accelerated);

  std::unique_ptr<platform::Window> window_;
  platform::DisplayOptions display_options_;
  DDInterface display_;
  std::optional<D3DTester> test_;
  bool windowed_ = true;
  bool vertical_sync_ = false;
  bool lost_ = false;
  std::uint32_t last_recovery_ = 0;
};

}  // namespace Plim
