#include "vantel/screens/screen_system.h"

#include <utility>

#include "vantel/screens/basic_screen.h"

namespace zarno::vantel {

void ScreenSystem::set_cursor_mode(Plim::CursorNumber number) {
  hidden_cursor_.reset();
  widgets_.GetCursor().SetCursorNumber(number);
}

void ScreenSystem::show_cursor(bool shown) {
  Plim::Cursor& cursor = widgets_.GetCursor();
  if (shown) {
    if (const auto number = std::exchange(hidden_cursor_, std::nullopt)) cursor.SetCursorNumber(*number);
  } else if (!hidden_cursor_) {
    hidden_cursor_ = cursor.GetCursorNumber();
    cursor.SetCursorNumber(Plim::CursorNumber::none);
  }
}

bool ScreenSystem::is_changing() const {
  const auto* const top = dynamic_cast<const BasicScreen*>(top_screen());
  return !actions_empty() || (top && top->push_effect_runs());
}

std::vector<Control*> ScreenSystem::root_controls() const {
  std::vector<Control*> controls;
  for (auto screen = stack().rbegin(); screen != stack().rend(); ++screen) {
    if (auto* const shown = dynamic_cast<BasicScreen*>(screen->get())) controls.push_back(&shown->control());
  }
  return controls;
}

}  // namespace zarno::vantel
