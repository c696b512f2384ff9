#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "framework/widgets/widget_manager.h"
#include "vantel/events/input_router.h"

namespace zarno::vantel {

class BasicScreen;
class Control;

// The stack of screens in the program's window, with what the player does and the pointer.
//
// A push is only asked for and happens at the start of the next step, so any screen may ask for it at any
// time. Screens go when they close themselves: see BasicScreen::close. One that has gone lives until that
// step has ended.
class ScreenSystem {
 public:
  explicit ScreenSystem(Plim::WidgetManager& widgets) : widgets_(widgets) {}
  virtual ~ScreenSystem() { clear(); }
  ScreenSystem(const ScreenSystem&) = delete;
  ScreenSystem& operator=(const ScreenSystem&) = delete;

  // The screen below stands still meanwhile. One that lies in the stack already moves to its top.
  void push_screen(std::shared_ptr<BasicScreen> screen);
  // The screen below goes on.
  void push_modal_screen(std::shared_ptr<BasicScreen> screen);

  // None when the stack is empty.
  BasicScreen* top_screen() const { return stack_.empty() ? nullptr : stack_.back().get(); }
  bool empty() const { return stack_.empty(); }
  // Nothing that was asked for still has to happen.
  bool actions_empty() const { return actions_.empty(); }
  // A screen is about to come or go, or still on its way in. Nobody answers the player meanwhile.
  bool is_changing() const;

  // One step, `dt` seconds long.
  void calculate(float dt);

  Plim::WidgetManager& widgets() { return widgets_; }
  InputRouter& input_router() { return router_; }

  void set_cursor_mode(Plim::CursorNumber number);
  // False hides the pointer, true brings the one back that was hidden.
  void show_cursor(bool shown);

 protected:
  // Lets go of all screens. The destructor of a derived class calls it first when they use what it owns.
  void clear();
  // In every step, when the screens have come and gone and before they calculate.
  virtual void on_calculating() {}

 private:
  friend class BasicScreen;
  friend class InputRouter;

  enum class ActionKind { push, push_modal, close };
  struct Action {
    ActionKind kind;
    std::shared_ptr<BasicScreen> pushed;
    const BasicScreen* closed;
  };

  void close(const BasicScreen& screen);
  void tell_leaving();
  void apply(const Action& action);
  void push(const std::shared_ptr<BasicScreen>& screen, bool modal);
  void pop_closed();
  void pop();
  // Of the screens, the top one first.
  std::vector<Control*> root_controls() const;

  Plim::WidgetManager& widgets_;
  InputRouter router_{*this};
  std::optional<Plim::CursorNumber> hidden_cursor_;

  std::vector<std::shared_ptr<BasicScreen>> stack_;  // the top one last
  std::deque<Action> actions_;
  std::vector<std::shared_ptr<BasicScreen>> popped_;  // in this step
};

}  // namespace zarno::vantel
