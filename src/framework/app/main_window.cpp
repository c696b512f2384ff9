/*
 * Opens the window and the display that draws in it, at first without acceleration, and opens the
 * display anew when acceleration changes or a test has run. Present notes whether the display is
 * lost; Recover tries to bring it back, but not more often than the interval allows.
 */
#include "framework/app/main_window.h"

#include "lib/exception.h"

namespace Plim {

namespace {

constexpr std::uint32_t time_between_recoveries = 1000;

}  // namespace

MainWindow::MainWindow(const platform::WindowOptions& options)
    : display_options_{.width = options.design_width, .height = options.design_height} {
  std::string error;
  window_ = platform::Window::open(options, error);
  if (!window_) zarno::throw_runtime_error("The window can't be opened: " + error);
  OpenDisplay(false);
}

void MainWindow::OpenDisplay(bool accelerated) {
  display_options_.accelerated = accelerated;
  display_options_.vertical_sync = FramesWait();
  if (!display_.Open(*window_, display_options_))
    zarno::throw_runtime_error("Nothing can be drawn in the window: " + display_.ErrorText());
  lost_ = false;
}

// With stays_on_desktop the new mode is noted without asking the window to change.
void MainWindow::ChangeScreenMode(Mode mode) {
  const bool changes = mode.windowed != windowed_;
  // Where the desktop refuses, the window stays as it is.
  if (changes && (stays_on_desktop || window_->set_full_screen(!mode.windowed))) windowed_ = mode.windowed;
  // OpenDisplay applies vertical sync itself, so it is set separately only when the display stays
  // open.
  if (mode.accelerated != UsesDirect3D())
    OpenDisplay(mode.accelerated);
  else if (changes)
    SetVerticalSync(vertical_sync_);
}

void MainWindow::SetVerticalSync(bool on) {
  // The wish is kept apart from what FramesWait() tells the display, so that it can be applied
  // again after a change of mode.
  vertical_sync_ = on;
  display_.SetVerticalSync(FramesWait());
}

const D3DTester& MainWindow::RunD3DTest() {
  // Read before the display is closed, so that the same kind is opened after the test.
  const bool accelerated = UsesDirect3D();
  display_.Close();
  test_ = D3DTester::Run(*window_);
  OpenDisplay(accelerated);
  return *test_;
}

bool MainWindow::Present() {
  lost_ = !display_.PresentScreen();
  if (lost_) display_.ClearTrouble();  // drawing on a lost device fails
  return !lost_;
}

bool MainWindow::Recover(std::uint32_t now) {
  // Unsigned subtraction survives a wrap of the clock: from 4294966796 to 200 is 700, still too
  // early.
  if (now - last_recovery_ < time_between_recoveries) return false;
  // Noted before the attempt, so that a failed one also has to wait.
  last_recovery_ = now;
  lost_ = !display_.Restore();
  return !lost_;
}

}  // namespace Plim
