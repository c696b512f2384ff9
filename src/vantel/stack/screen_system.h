#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "vantel/stack/screen.h"

namespace zarno::screens {

// The stack of screens. A push or pop is only asked for and happens at the start of the next step, so any
// screen may ask for it at any time. A screen that was popped lives until that step has ended.
class ScreenSystem {
 public:
  ScreenSystem() = default;
  virtual ~ScreenSystem() { clear(); }
  ScreenSystem(const ScreenSystem&) = delete;
  ScreenSystem& operator=(const ScreenSystem&) = delete;

  // The screen below stands still meanwhile. One that lies in the stack already moves to its top.
  void push_screen(std::shared_ptr<Screen> screen);
  // The screen below goes on.
  void push_modal_screen(std::shared_ptr<Screen> screen);
  // Takes away whatever is on top by then.
  void pop_screen();

  // None when the stack is empty.
  Screen* top_screen() const { return stack_.empty() ? nullptr : stack_.back().get(); }
  bool empty() const { return stack_.empty(); }
  // Nothing that was asked for still has to happen.
  bool actions_empty() const { return actions_.empty(); }

  // One step, `dt` seconds long.
  void calculate(float dt);

 protected:
  // In every step, before the screens.
  virtual void on_calculating([[maybe_unused]] float dt) {}

  // Lets go of all screens. The destructor of a derived class calls it first when they use what it owns.
  void clear();

  // The top one last.
  const std::vector<std::shared_ptr<Screen>>& stack() const { return stack_; }

 private:
  struct Action {
    std::shared_ptr<Screen> pushed;  // none: a pop
    bool modal;
  };

  void apply(const Action& action);
  void push(const std::shared_ptr<Screen>& screen, bool modal);
  void pop();

  std::vector<std::shared_ptr<Screen>> stack_;
  std::deque<Action> actions_;
  std::vector<std::shared_ptr<Screen>> popped_;  // in this step
};

}  // namespace zarno::screens
