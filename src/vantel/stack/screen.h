#pragma once

namespace zarno::screens {

class ScreenSystem;

// One thing that the program shows, such as a menu, a dialog or a level. Screens lie on a stack; the top one
// is active. What happens to a screen there it learns through its hooks.
class Screen {
 public:
  explicit Screen(ScreenSystem& system) : system_(system) {}
  virtual ~Screen() = default;
  Screen(const Screen&) = delete;
  Screen& operator=(const Screen&) = delete;

  // It goes on: it is the top screen, or has nothing but modal ones above it.
  bool enabled() const { return enabled_; }
  // It was pushed over a screen that goes on beneath.
  bool modal() const { return modal_; }
  bool is_top() const;

 protected:
  friend class ScreenSystem;

  virtual void on_enabled() {}
  virtual void on_disabled() {}
  virtual void on_activated() {}
  virtual void on_deactivated() {}
  // Every step while it is enabled; `dt` is the step's length in seconds.
  virtual void on_calculate([[maybe_unused]] float dt) {}
  // After it has left the stack.
  virtual void on_removed() {}

  // How it comes to be seen when it is pushed, and how it goes.
  virtual void attach_widget() {}
  virtual void start_push_effect() {}
  virtual void detach_widget() {}

 private:
  void set_enabled(bool enabled);
  void set_active(bool active);

  ScreenSystem& system_;
  bool enabled_ = false;
  bool active_ = false;
  bool modal_ = false;
};

}  // namespace zarno::screens
