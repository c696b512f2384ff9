/*
 * Collects what the window reports in add and hands it out in deliver, in the order in which it
 * came, with the pointer's position last. For each event, send first gathers the controls that
 * want it and then calls them one by one. The held keys and buttons are remembered so that a loss
 * of focus can release them, and the hearers of the last position so that they learn when they no
 * longer get it.
 */
#include "vantel/events/input_router.h"

#include <algorithm>
#include <array>
#include <utility>

#include "lib/log.h"
#include "platform/keys.h"
#include "vantel/controls/control_widget.h"
#include "vantel/screens/screen_system.h"

namespace zarno::vantel {
namespace {

// For the buttons in their order.
constexpr std::array presses{EventKind::select_press, EventKind::context_press, EventKind::middle_press};
// The window's button number picks from both lists, so they must keep the same order.
constexpr std::array releases{EventKind::select_release, EventKind::context_release,
                              EventKind::middle_release};

}  // namespace

void InputRouter::add(const platform::Event& event) {
  const Point2<int> position{event.x, event.y};
  const auto button = static_cast<std::size_t>(event.button);
  // Keeps the index within the bits: key 300 uses bit 44. The event carries the key as it came.
  const auto key = static_cast<std::size_t>(event.key) % held_keys_.size();
  switch (event.kind) {
    case platform::EventKind::mouse_move:
      newest_ = {position, true};
      break;
    case platform::EventKind::mouse_left_window:
      newest_.in_window = false;
      break;
    case platform::EventKind::mouse_down:
      newest_ = {position, true};
      held_buttons_.set(button);
      waiting_.push_back(
          {.kind = presses[button], .position = position, .clicks = event.double_click ? 2 : 1});
      break;
    case platform::EventKind::mouse_up:
      // Unlike a press, this leaves in_window alone, since a button can be let go after the
      // pointer has left.
      newest_.position = position;
      held_buttons_.reset(button);
      waiting_.push_back({.kind = releases[button], .position = position});
      break;
    case platform::EventKind::mouse_wheel:
      waiting_.push_back({.kind = EventKind::wheel, .position = position, .notches = event.notches});
      break;
    case platform::EventKind::character:
      waiting_.push_back({.kind = EventKind::character, .position = newest_.position, .unit = event.unit});
      break;
    case platform::EventKind::key_down:
      // Alt+Enter belongs to the window.
      if (event.key == platform::key::enter && held_keys_[platform::key::alt]) break;
      held_keys_.set(key);
      waiting_.push_back({.kind = EventKind::key_press,
                          .position = newest_.position,
                          .key = event.key,
                          .repeat = event.repeat});
      break;
    case platform::EventKind::key_up:
      held_keys_.reset(key);
      waiting_.push_back({.kind = EventKind::key_release, .position = newest_.position, .key = event.key});
      break;
    case platform::EventKind::focus_lost:
      release_everything();
      break;
    default:
      break;
  }
}

// What the player lets go elsewhere is never reported.
void InputRouter::release_everything() {
  static LogChannel channel("VantelWrapper.MessageEntry");
  channel.record() << "The player has left; " << held_keys_.count() + held_buttons_.count()
                   << " keys and buttons are let go.";
  for (std::size_t key = 0; key < held_keys_.size(); ++key) {
    if (held_keys_[key])
      waiting_.push_back(
          {.kind = EventKind::key_release, .position = newest_.position, .key = static_cast<int>(key)});
  }
  for (std::size_t button = 0; button < held_buttons_.size(); ++button) {
    // Nowhere, so that it is no click.
    if (held_buttons_[button]) waiting_.push_back({.kind = releases[button], .position = nowhere});
  }
  // Cleared only after the loops, which read from them what to release.
  held_keys_.reset();
  held_buttons_.reset();
}

void InputRouter::deliver() {
  // The list is emptied first, so whatever is added while an event is answered waits for the next
  // call.
  for (const Event& event : std::exchange(waiting_, {})) {
    // A press at (10, 10) is answered there even if the pointer has since moved to (50, 50). A
    // release from nowhere leaves the last position standing.
    if (event.position != nowhere) cursor_ = event.position;
    send(event);
  }
  cursor_.reset();
  send({.kind = EventKind::position, .position = newest_.in_window ? newest_.position : nowhere});
}

void InputRouter::send(Event event) {
  Hearers hearers;
  // Gathered before anybody answers, so that an answer may change the tree without disturbing the
  // walk through it.
  for (const Control* root : screens_.root_controls()) find_hearers(*root, event, hearers);
  if (event.kind == EventKind::position) {
    // Whoever heard the last position but not this one has lost the pointer, or was hidden or
    // disabled. The list holds widgets, and one whose control is gone has a null control.
    for (const auto& before : std::exchange(pointed_, hearers)) {
      if (before->control && std::ranges::find(hearers, before) == hearers.end())
        before->control->on_input_lost();
    }
  }
  for (const auto& hearer : hearers) {
    // Asked again for each hearer, because an answer may itself start a change of screens; those
    // after it then get the event as handled.
    event.handled = event.handled || screens_.is_changing();
    // An earlier one may have taken it away.
    if (!hearer->control || !hearer->control->can_hear()) continue;
    if (hearer->control->on_event(event)) event.handled = true;
  }
}

// A hidden or disabled control silences everything inside it. One that merely doesn't want the
// event still lets its children hear it.
void InputRouter::find_hearers(const Control& control, const Event& event, Hearers& hearers) {
  if (!control.visible() || !control.enabled()) return;
  for (const auto& child : control.widget_->Children()) {
    if (const Control* const inner = control_of(*child)) find_hearers(*inner, event, hearers);
  }
  if (control.filter_event(event)) hearers.push_back(control.widget_);
}

}  // namespace zarno::vantel
