/*
 * Hands a key, select or context event that no control has handled to the callback set for it,
 * then reports it as unhandled so that the others still get it.
 */
#include "gui/controls/input_control.h"

namespace zarno::game::gui {

using vantel::EventKind;

bool InputControl::on_event(const vantel::Event& event) {
  if (event.handled) return false;
  // A callback left unset is skipped, since calling an empty std::function throws.
  const auto call = [](const auto callback, auto... arguments) {
    if (callback) callback(arguments...);
  };
  switch (event.kind) {
    case EventKind::key_press:
      call(on_key_press, event.key);
      break;
    case EventKind::select_press:
      call(on_select_press);
      break;
    case EventKind::select_release:
      call(on_select_release);
      break;
    case EventKind::context_press:
      call(on_context_press);
      break;
    case EventKind::context_release:
      call(on_context_release);
      break;
    default:
      break;
  }
  return false;
}

}  // namespace zarno::game::gui
