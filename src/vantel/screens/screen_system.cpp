/*
 * Queues pushes and closes and applies them to the stack of screens at the start of a step, so
 * that the stack stays as it is while the screens calculate. In calculate() the queue comes first,
 * then the enabled screens from the bottom up, and at the end the popped ones are let go. What a
 * screen asks for while it calculates waits for the next step.
 */
#include "vantel/screens/screen_system.h"

#include <algorithm>
#include <utility>

#include "lib/log.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::vantel {

void ScreenSystem::clear() {
  actions_.clear();
  // From the top down, as they would have gone.
  while (!stack_.empty()) stack_.pop_back();
}

void ScreenSystem::push_screen(std::shared_ptr<BasicScreen> screen) {
  tell_leaving();
  actions_.push_back({ActionKind::push, std::move(screen), nullptr});
}

void ScreenSystem::push_modal_screen(std::shared_ptr<BasicScreen> screen) {
  tell_leaving();
  actions_.push_back({ActionKind::push_modal, std::move(screen), nullptr});
}

void ScreenSystem::tell_leaving() {
  if (BasicScreen* const top = top_screen(); top && !top->modal()) top->on_leaving();
}

void ScreenSystem::close(const BasicScreen& screen) {
  // One that waits beneath another may ask in every step.
  if (screen.closing_) return;
  if (screen.is_top()) tell_leaving();
  // Only a plain pointer is kept. apply() compares it with the stack and drops the request when
  // nothing matches.
  actions_.push_back({ActionKind::close, nullptr, &screen});
}

void ScreenSystem::calculate(float dt) {
  while (!actions_.empty()) {
    // Taken off the queue before it is applied, since the hooks that run meanwhile may add
    // actions; this same loop does those, too.
    const Action action = std::move(actions_.front());
    actions_.pop_front();
    apply(action);
  }
  on_calculating();
  for (const auto& screen : stack_) {
    if (!screen->enabled()) continue;
    screen->on_calculate(dt);
    if (screen->is_top()) screen->on_play(dt);
  }
  // The member is empty before the screens are destroyed, so their destructors don't meet a
  // half-cleared list.
  std::exchange(popped_, {}).clear();
}

void ScreenSystem::apply(const Action& action) {
  if (action.kind != ActionKind::close) return push(action.pushed, action.kind == ActionKind::push_modal);
  const auto closed =
      std::ranges::find(stack_, action.closed, [](const auto& screen) { return screen.get(); });
  if (closed == stack_.end()) return;
  (*closed)->closing_ = true;
  // Takes marked screens from the top only. With A, B and C on the stack, closing B changes
  // nothing yet; closing C then takes C and B, and A comes to life.
  pop_closed();
}

void ScreenSystem::push(const std::shared_ptr<BasicScreen>& screen, bool modal) {
  if (BasicScreen* const below = top_screen()) {
    if (!modal) below->set_enabled(false);
    below->set_active(false);
  }
  if (const auto old_place = std::ranges::find(stack_, screen); old_place != stack_.end()) {
    static LogChannel channel("ScreenSystem");
    channel.record() << "Pushed screen already in stack - remove.";
    screen->set_enabled(false);
    stack_.erase(old_place);
    screen->detach_widget();
  }
  screen->modal_ = modal;
  // A closed screen may be pushed again. With the mark left on, close() would ignore it and
  // pop_closed() would take it away.
  screen->closing_ = false;
  // On the stack before the calls below, so that is_top() is already true in them.
  stack_.push_back(screen);
  screen->attach_widget();
  screen->start_push_effect();
  screen->set_active(true);
  screen->set_enabled(true);
}

void ScreenSystem::pop_closed() {
  while (!stack_.empty() && stack_.back()->closing_) pop();
}

void ScreenSystem::pop() {
  // This copy and popped_ hold the screen beyond pop_back(); the calls after it need it alive.
  const std::shared_ptr<BasicScreen> screen = stack_.back();
  popped_.push_back(screen);
  screen->set_enabled(false);
  screen->set_active(false);
  stack_.pop_back();
  screen->detach_widget();
  screen->on_removed();
  BasicScreen* const top = top_screen();
  // One that goes, too, needn't come to life for it.
  if (!top || top->closing_) return;
  top->set_active(true);
  top->set_enabled(true);
}

bool ScreenSystem::is_changing() const {
  const BasicScreen* const top = top_screen();
  return !actions_empty() || (top && top->push_effect_runs());
}

void ScreenSystem::set_cursor_mode(Plim::CursorNumber number) {
  // A mode set while the pointer is hidden shows at once, and a later show_cursor(true) then
  // leaves it alone.
  hidden_cursor_.reset();
  widgets_.GetCursor().SetCursorNumber(number);
}

void ScreenSystem::show_cursor(bool shown) {
  Plim::Cursor& cursor = widgets_.GetCursor();
  if (shown) {
    if (const auto number = std::exchange(hidden_cursor_, std::nullopt)) cursor.SetCursorNumber(*number);
  } else if (!hidden_cursor_) {
    // Only the first hiding remembers the cursor; a second one would remember none, and the
    // pointer couldn't come back.
    hidden_cursor_ = cursor.GetCursorNumber();
    cursor.SetCursorNumber(Plim::CursorNumber::none);
  }
}

std::vector<Control*> ScreenSystem::root_controls() const {
  std::vector<Control*> controls;
  for (auto screen = stack_.rbegin(); screen != stack_.rend(); ++screen)
    controls.push_back(&(*screen)->control());
  return controls;
}

}  // namespace zarno::vantel
