#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/color.h"
#include "framework/graphics.h"
#include "framework/widgets/cursor.h"
#include "framework/widgets/widget_container.h"
#include "framework/widgets/widget_flags.h"
#include "platform/window.h"

namespace Plim {

using platform::MouseButton;

// Something in the window that is seen and answers the player. It draws itself in Paint and calls Invalidate
// whenever it would look different. Make it with std::make_shared. Points that it hears are its own
// coordinates.
class Widget : public WidgetContainer, public std::enable_shared_from_this<Widget> {
 public:
  void SetBounds(const Rect& bounds);
  void MoveTo(int x, int y) { SetBounds({x, y, Width(), Height()}); }
  bool IsShown() const { return shown_; }
  void SetShown(bool shown);
  // A disabled widget hears no mouse and has no focus.
  bool IsDisabled() const { return disabled_; }
  void SetDisabledState(bool disabled);

  void Invalidate() { InvalidateArea({0, 0, Width(), Height()}); }
  void InvalidateArea(const Rect& area);

  // What each colour is for is up to the widget. One that was never set is the fallback, opaque black.
  Color GetColorAt(std::size_t index, const Color& fallback = {}) const;
  virtual void SetColorAt(std::size_t index, const Color& color);
  // In place of all that there were.
  void SetColors(const std::vector<Color>& colors);

  // For the widget and all that it holds.
  void SetFlagChange(const FlagChange& change);

  bool HasFocus() const;
  // The pointer is on it; while a button is held, only the widget that was pressed can be hovered.
  bool IsOver() const;
  // It was pressed, and the button is still held.
  bool IsDown() const;

  // Widgets of a higher priority lie above; set before the widget is added.
  int priority = 0;
  // Overlays of lower layers lie below the widget; see SetOverlay. Only for those that the window itself
  // holds.
  int overlay_layer = 0;
  // Paint covers the whole rectangle, so that nothing below has to be drawn.
  bool opaque = false;
  // Whether the widget itself can be hit; its children can in any case.
  bool mouse_visible = true;
  bool wants_focus = false;
  bool hand_cursor = false;
  // Margins in which the mouse doesn't hit the widget.
  Insets insets;
  // Where Tab and Shift+Tab move the focus.
  std::weak_ptr<Widget> tab_next;
  std::weak_ptr<Widget> tab_previous;

 protected:
  friend class WidgetContainer;
  friend class WidgetManager;

  // The origin is the widget's corner, and nothing is drawn outside of its rectangle. What is changed in
  // `graphics` doesn't reach the children.
  virtual void Paint([[maybe_unused]] Graphics& graphics) {}
  // Once in every update, a hundred times a second.
  virtual void Tick() {}
  // Before every frame of a program with smooth updates: how many updates it stands for, with parts of them.
  // For what is only seen; whatever decides something belongs in Tick.
  virtual void TickFraction([[maybe_unused]] double updates) {}
  // What lies over other widgets, anywhere in the window; see SetOverlay. The origin is the widget's corner.
  virtual void PaintOverlay([[maybe_unused]] Graphics& graphics) {}

  virtual void OnAttachedToManager() {}
  virtual void OnDetachedFromManager() {}
  virtual void OnBoundsChanged() {}
  virtual void OnZOrderChanged() {}
  // The desktop may have other colours now.
  virtual void OnSysColorsChanged() {}

  virtual void OnFocusGained() {}
  virtual void OnFocusLost() {}
  // Keys are those of platform/keys.h. The base moves the focus on Tab.
  virtual void OnKeyDown(int key);
  virtual void OnKeyUp([[maybe_unused]] int key) {}
  virtual void OnCharTyped([[maybe_unused]] char16_t unit) {}

  virtual bool IsPointOpaque([[maybe_unused]] int x, [[maybe_unused]] int y) const { return true; }
  virtual void OnMouseEnter() {}
  virtual void OnMouseLeave() {}
  virtual void OnMouseMove([[maybe_unused]] int x, [[maybe_unused]] int y) {}
  // `clicks` is 2 for the second press of a double click. Whoever is pressed hears the moves, as drags, and
  // the releases, wherever the pointer goes.
  virtual void OnMousePress([[maybe_unused]] int x, [[maybe_unused]] int y,
                            [[maybe_unused]] MouseButton button, [[maybe_unused]] int clicks) {}
  virtual void OnMouseDrag([[maybe_unused]] int x, [[maybe_unused]] int y) {}
  virtual void OnMouseRelease([[maybe_unused]] int x, [[maybe_unused]] int y,
                              [[maybe_unused]] MouseButton button) {}
  // Positive away from the player. Heard by the widget that has the focus.
  virtual void OnMouseWheel([[maybe_unused]] int notches) {}

  // Nothing while the widget isn't in a window.
  void UseCursor(CursorNumber number) const;

  // Has PaintOverlay drawn over all widgets of this overlay layer and lower ones; none: no more. The widget
  // tells the manager itself what to draw anew there.
  void SetOverlay(std::optional<int> layer);

  // In the middle of the widget, with its base line at y, in the font and colour of `graphics`. The shadow
  // lies so far off. Both return what they cover.
  Rect PaintCenteredLine(const Graphics& graphics, int y, const std::u16string& text) const;
  Rect PaintCenteredLineShadow(const Graphics& graphics, int y, const std::u16string& text,
                               const Color& color, const Color& shadow, platform::Point offset) const;

 private:
  void Attach(WidgetManager& manager);
  void Detach();

  bool disabled_ = false;
  unsigned last_update_ = 0;
  FlagChange flag_change_;
  std::optional<int> overlay_;
  std::vector<Color> colors_;
};

}  // namespace Plim
