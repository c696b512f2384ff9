// How the program stands on the desktop: its window, the screen mode and who draws.

#include "framework/app/plim_app_base.h"

namespace Plim {

void PlimAppBase::OpenWindow() {
  window_ = std::make_unique<MainWindow>(platform::WindowOptions{.title = options_.window_title,
                                                                 .design_width = options_.width,
                                                                 .design_height = options_.height,
                                                                 .position = position_,
                                                                 .resizable = options_.maximise_box,
                                                                 .hidden = true});
  window_->SetVerticalSync(vertical_sync_);
  window_->stays_on_desktop = demo_.IsPlaying();
  cursor_.SetWindow(&window_->Native());
  const std::optional<std::uint32_t> stored = settings_.number("", "Is3D");
  bool accelerated = stored.value_or(0) != 0;
  if (options_.choose_acceleration || accelerated) {
    const D3DTester& test = window_->RunD3DTest();
    if (!stored) accelerated = test.warnings.empty();
    // How quick it is may differ from one start to the next.
    accelerated = !demo_.Answer([&] { return accelerated && test.Passed() ? "accelerated" : ""; }).empty();
  }
  windowed_ = demo_.ReadDisplay(windowed_, window_->RefreshRate());
  window_->ChangeScreenMode({.windowed = windowed_, .accelerated = accelerated});
  windowed_ = window_->IsWindowed();
  PaceUpdates();
}

// A demo knows no display; it plays by the clock, and so does a window whose frames don't wait.
void PlimAppBase::PaceUpdates() {
  const bool by_display = options_.smooth_updates && window_->FramesWait() && !demo_.IsPlaying();
  timing_.PaceByDisplay(by_display ? window_->RefreshRate() : 0);
}

void PlimAppBase::SetWaitForVSync(bool wait) {
  vertical_sync_ = wait;
  window_->SetVerticalSync(wait);
  PaceUpdates();
}

void PlimAppBase::RememberPosition() {
  const platform::Window& window = window_->Native();
  if (windowed_ && !minimised_ && !window.full_screen()) position_ = window.position();
}

void PlimAppBase::ChangeScreenMode(bool windowed, bool accelerated) {
  RememberPosition();
  acceleration_changed_ = acceleration_changed_ || accelerated != UsesDirect3D();
  window_->ChangeScreenMode({.windowed = windowed, .accelerated = accelerated});
  windowed_ = window_->IsWindowed();
  PaceUpdates();
  widgets_.InvalidateAll();
  PrepareForCrash();
}

bool PlimAppBase::PassedDirect3DTest() const {
  return window_ && window_->TestResult() && window_->TestResult()->Passed();
}

// Whether the next start draws with the accelerated device. It isn't asked about while all went well.
void PlimAppBase::AskAboutAcceleration() {
  const auto ask = [&](const std::string& key) {
    return ShowMessageBox(GetString(key),
                          options_.product_name + " " + GetString("HARDWARE_ACCEL_CONFIRMATION"),
                          platform::MessageButtons::yes_no) == platform::MessageAnswer::yes;
  };
  const bool accelerated = UsesDirect3D();
  if (acceleration_changed_) {
    const auto& test = window_->TestResult();
    const bool does_well = test && test->Passed() && test->warnings.empty();
    if (does_well || settings_.number("", "Is3D")) {
      settings_.set("", "Is3D", std::uint32_t{accelerated});
    } else if (accelerated) {
      if (ask("HARDWARE_ACCEL_SWITCHED_ON")) settings_.set("", "Is3D", 1u);
      return;
    }
  }
  if (window_->HadTrouble() && !screen_saver_ && !ask("HARDWARE_ACCEL_NOT_WORKING"))
    settings_.set("", "Is3D", 0u);
}

}  // namespace Plim
