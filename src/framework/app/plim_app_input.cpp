// What the player and the desktop do to the window.

#include "framework/app/plim_app_base.h"
#include "platform/clock.h"
#include "platform/keys.h"

namespace Plim {

void PlimAppBase::HandleEvent(const platform::Event& event) {
  using platform::EventKind;
  platform::Window& window = window_->Native();
  // The event is still handled below; if that leads to CloseApp again, the second call returns at
  // once.
  if (screen_saver_ && screen_saver_->IsEndedBy(event)) CloseApp();
  switch (event.kind) {
    case EventKind::key_down:
      HandleKeyDown(event);
      break;
    case EventKind::key_up:
      widgets_.HandleKeyRelease(event.key);
      break;
    case EventKind::character:
      widgets_.HandleTypedChar(event.unit);
      break;
    case EventKind::mouse_move:
      widgets_.HandleMouseMotion(event.x, event.y);
      break;
    case EventKind::mouse_down:
      window.capture_mouse(true);
      widgets_.HandleMousePress(event.x, event.y, event.button, event.double_click ? 2 : 1);
      break;
    case EventKind::mouse_up:
      widgets_.HandleMouseRelease(event.x, event.y, event.button);
      // The widgets may still hold the mouse, for instance while another button is down, and then
      // the window has to keep it, too.
      if (!widgets_.IsMouseCaptured()) window.capture_mouse(false);
      break;
    case EventKind::mouse_wheel:
      widgets_.HandleWheel(event.notches);
      break;
    case EventKind::mouse_left_window:
      widgets_.HandleMouseLeftWindow();
      break;
    case EventKind::focus_gained:
      SetActive(true);
      break;
    case EventKind::focus_lost:
      SetActive(false);
      break;
    case EventKind::minimised:
      SetMinimised(true);
      break;
    case EventKind::restored:
      SetMinimised(false);
      break;
    case EventKind::moved:
      RememberPosition();
      break;
    case EventKind::maximised:
      ChangeScreenMode(false, UsesDirect3D());
      break;
    // The cases build on each other: a new size does all three steps, a changed display the last
    // two, and an exposed window is only shown again.
    case EventKind::resized:
      cursor_.Apply();
      [[fallthrough]];
    case EventKind::display_changed:
      widgets_.HandleSysColorsChanged();
      [[fallthrough]];
    case EventKind::exposed:
      PresentFrame();
      break;
    case EventKind::quit_request:
      // Set before closing, so that the destructor doesn't ask about acceleration.
      session_ended_ = true;
      [[fallthrough]];
    case EventKind::close_request:
      CloseApp();
      break;
  }
}

void PlimAppBase::HandleKeyDown(const platform::Event& event) {
  if (event.key == platform::key::enter && widgets_.IsKeyDown(platform::key::alt)) {
    // Swallowed, or holding the keys would switch back and forth. The widgets never see this
    // Enter, though they have to see Alt, as its state is asked of them.
    if (event.repeat) return;
    ChangeScreenMode(!windowed_, UsesDirect3D());
    return;
  }
  widgets_.HandleKeyPress(event.key);
}

void PlimAppBase::SetMinimised(bool minimised) {
  // A repeated event must stop here, or silence would be pushed twice and popped once. SetActive
  // does the same for the focus.
  if (minimised == minimised_) return;
  minimised_ = minimised;
  if (minimised) {
    levels_.PushSilence(Silence::program);
  } else {
    levels_.PopSilence(Silence::program);
    widgets_.InvalidateAll();
  }
}

void PlimAppBase::SetActive(bool active) {
  if (active == active_) return;
  active_ = active;
  if (active) {
    levels_.PopSilence(Silence::program);
    widgets_.HandleAppActivated();
    OnAppActivated();
  } else {
    levels_.PushSilence(Silence::program);
    widgets_.HandleAppDeactivated();
    // The button may be released over another window, so the capture isn't kept until then.
    window_->Native().capture_mouse(false);
    OnAppDeactivated();
    // The focus may have gone to the browser, in which case this can close the program. So it
    // comes last, when the widgets and OnAppDeactivated have had their turn.
    EndWebLink(link_.NoticeFocusLost());
  }
}

}  // namespace Plim
