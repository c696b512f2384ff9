#pragma once

#include <optional>

#include "framework/widgets/widget_manager.h"
#include "vantel/events/input_router.h"
#include "vantel/stack/screen_system.h"

namespace zarno::vantel {

class Control;

// The screens in the program's window, with what the player does and the pointer. They all derive from
// BasicScreen.
class ScreenSystem : public screens::ScreenSystem {
 public:
  explicit ScreenSystem(Plim::WidgetManager& widgets) : widgets_(widgets) {}
  ~ScreenSystem() override { clear(); }

  Plim::WidgetManager& widgets() { return widgets_; }
  InputRouter& input_router() { return router_; }

  void set_cursor_mode(Plim::CursorNumber number);
  // False hides the pointer, true brings the one back that was hidden.
  void show_cursor(bool shown);

  // A screen is about to come or go, or still on its way in. Nobody answers the player meanwhile.
  bool is_changing() const;

 private:
  friend class InputRouter;
  // Of the screens, the top one first.
  std::vector<Control*> root_controls() const;

  Plim::WidgetManager& widgets_;
  InputRouter router_{*this};
  std::optional<Plim::CursorNumber> hidden_cursor_;
};

}  // namespace zarno::vantel
