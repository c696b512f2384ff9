/*
 * Queues the asked-for pushes and pops and carries them out, in that order, at the start of the
 * next step, before the screens calculate. A screen that is covered or popped is switched off
 * before the next one is switched on.
 */
#include "vantel/stack/screen_system.h"

#include <algorithm>
#include <utility>

#include "lib/log.h"

namespace zarno::screens {

void ScreenSystem::clear() {
  actions_.clear();
  // From the top down, as they would have been popped.
  while (!stack_.empty()) stack_.pop_back();
}

void ScreenSystem::push_screen(std::shared_ptr<Screen> screen) {
  actions_.push_back({std::move(screen), false});
}

void ScreenSystem::push_modal_screen(std::shared_ptr<Screen> screen) {
  actions_.push_back({std::move(screen), true});
}

void ScreenSystem::pop_screen() {
  actions_.push_back({nullptr, false});
}

void ScreenSystem::calculate(float dt) {
  // A hook that asks for a push or pop while one is applied adds to this same queue, so that still
  // happens in this step.
  while (!actions_.empty()) {
    const Action action = std::move(actions_.front());
    actions_.pop_front();
    apply(action);
  }
  on_calculating(dt);
  for (const auto& screen : stack_) {
    if (screen->enabled()) screen->on_calculate(dt);
  }
  // The list is emptied before its screens are let go, so a destructor that runs here finds it
  // empty.
  std::exchange(popped_, {}).clear();
}

void ScreenSystem::apply(const Action& action) {
  if (action.pushed) {
    push(action.pushed, action.modal);
  } else {
    pop();
  }
}

void ScreenSystem::push(const std::shared_ptr<Screen>& screen, bool modal) {
  if (Screen* const below = top_screen()) {
    if (!modal) below->set_enabled(false);
    below->set_active(false);
  }
  if (const auto old_place = std::ranges::find(stack_, screen); old_place != stack_.end()) {
    log_info("Pushed screen already in stack - remove.");
    screen->set_enabled(false);
    // The action's own pointer keeps the screen alive while its old place is erased.
    stack_.erase(old_place);
    screen->detach_widget();
  }
  screen->modal_ = modal;
  stack_.push_back(screen);
  screen->attach_widget();
  screen->start_push_effect();
  screen->set_active(true);
  screen->set_enabled(true);
}

void ScreenSystem::pop() {
  if (stack_.empty()) return log_error("There is no screen to pop");
  const std::shared_ptr<Screen> screen = stack_.back();
  popped_.push_back(screen);
  screen->set_enabled(false);
  screen->set_active(false);
  stack_.pop_back();
  screen->detach_widget();
  screen->on_removed();
  if (Screen* const top = top_screen()) {
    top->set_active(true);
    top->set_enabled(true);
  }
}

}  // namespace zarno::screens
