#pragma once

#include <memory>
#include <string>

#include "framework/memory_image.h"
#include "vantel/screens/push_screen_effect.h"
#include "vantel/screens/screen_control.h"
#include "vantel/screens/screen_system.h"

namespace zarno::vantel {

// One thing that the program shows, such as a menu, a dialog or a level: a node in the skin, with the
// controls that it has as members. Screens lie on a stack; the top one is active. While a screen is enabled
// it is drawn anew in every step.
//
//     class QuitScreen : public BasicScreen {
//      public:
//       explicit QuitScreen(ScreenSystem& screens) : BasicScreen(screens, "menu/quit") {
//         ok_.set_callback([this] { on_forward(); });
//       }
//
//      private:
//       void on_forward() override { close(); }
//       ImageTextPushButton ok_{control(), "menu/quit/ok"};
//     };
class BasicScreen {
 public:
  // Without a path it covers the window and needs no skin.
  BasicScreen(ScreenSystem& screens, const std::string& skin_path);
  virtual ~BasicScreen();
  BasicScreen(const BasicScreen&) = delete;
  BasicScreen& operator=(const BasicScreen&) = delete;

  // It goes on: it is the top screen, or has nothing but modal ones above it.
  bool enabled() const { return enabled_; }
  // It was pushed over a screen that goes on beneath.
  bool modal() const { return modal_; }
  bool is_top() const { return screens_.top_screen() == this; }
  // It goes at the start of the next step, or, when another one lies above it by then, as soon as that has
  // gone. To close it twice does no harm.
  void close() { screens_.close(*this); }

  ScreenSystem& screen_system() { return screens_; }
  ScreenControl& control() { return control_; }
  const ScreenControl& control() const { return control_; }
  Dimensions2<int> dimensions() const { return control_.dimensions(); }
  // With the shade of a modal screen.
  void set_controls_visible(bool visible);

  // How dark it makes the screens beneath, 0 to 1.
  float fade_value() const { return fade_value_; }
  // The same for its shade alone.
  void set_shade_alpha(float alpha);

  bool push_effect_runs() const { return effect_control_ != nullptr; }
  // The screen's control with everything in it, also when it is hidden.
  std::unique_ptr<Plim::MemoryImage> create_screen_image();

 protected:
  friend class ScreenControl;
  friend class ScreenSystem;

  // From now on it comes in this way.
  void set_push_effect(std::unique_ptr<PushScreenEffect> effect) { push_effect_ = std::move(effect); }

  // What the player does that no control has answered, while it is the top screen. Esc and Enter:
  virtual void on_back() {}
  virtual void on_forward() {}
  virtual void on_screen_click() {}
  // Where the pointer is on the screen's control, in every step.
  virtual void on_screen_cursor([[maybe_unused]] Point2<int> cursor) {}
  // Over the background and under the controls.
  virtual void on_screen_control_draw([[maybe_unused]] Plim::Graphics& graphics) {}
  virtual void on_push_effect_finished() {}

  // What happens to it on the stack. Whoever overrides one of these calls it, too.
  virtual void on_enabled();
  virtual void on_disabled();
  virtual void on_activated();
  virtual void on_deactivated() {}
  // It is on top and has just been asked to close, or another screen to come over it. Not for modal screens.
  virtual void on_leaving() {}
  // Every step while it is enabled, also beneath a dialog; `dt` is the step's length in seconds.
  virtual void on_calculate(float dt);
  // After that, while it is on top: what goes on by itself and leads somewhere. It stands still beneath
  // whatever the player is asked.
  virtual void on_play([[maybe_unused]] float dt) {}
  // After it has left the stack.
  virtual void on_removed() {}

 private:
  class Shade;
  class EffectControl;

  void set_enabled(bool enabled);
  void set_active(bool active);
  void attach_widget();
  void detach_widget();
  void start_push_effect();
  void end_push_effect();

  ScreenSystem& screens_;
  bool enabled_ = false;
  bool active_ = false;
  bool modal_ = false;
  bool closing_ = false;
  ScreenControl control_;
  float fade_value_ = 0.5f;
  std::unique_ptr<Shade> shade_;
  std::unique_ptr<PushScreenEffect> push_effect_;
  std::unique_ptr<EffectControl> effect_control_;  // while the effect runs
};

}  // namespace zarno::vantel
