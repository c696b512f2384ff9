#pragma once

#include <bitset>
#include <memory>
#include <optional>
#include <vector>

#include "framework/memory_image.h"
#include "framework/widgets/cursor.h"
#include "framework/widgets/dirty_area.h"
#include "framework/widgets/widget.h"

namespace Plim {

// The window with all its widgets. What the player does comes in here and goes to the one widget that it is
// meant for; updates and frames start here, too. Points are design points of the window.
class WidgetManager : public WidgetContainer {
 public:
  explicit WidgetManager(Cursor& cursor);

  void SetSize(int width, int height);
  Cursor& GetCursor() { return cursor_; }

  void HandleMouseMotion(int x, int y);
  // `clicks` is 2 for the second press of a double click.
  void HandleMousePress(int x, int y, MouseButton button, int clicks);
  void HandleMouseRelease(int x, int y, MouseButton button);
  void HandleMouseLeftWindow();
  void HandleWheel(int notches);
  void HandleKeyPress(int key);
  void HandleKeyRelease(int key);
  void HandleTypedChar(char16_t unit);
  void HandleAppActivated();
  // Held keys and buttons count as released.
  void HandleAppDeactivated();
  bool IsMouseCaptured() const { return captured_buttons_.any(); }
  void DropMouseCapture();

  bool IsApplicationActive() const { return active_; }
  bool IsKeyDown(int key) const;
  void ClearKeyStates() { keys_.reset(); }

  Widget* FocusWidget() const { return focus_; }
  // None, or a widget of this window that can have it.
  void SetFocusWidget(Widget* widget);
  // That it is enabled and not behind a modal widget. While it is hidden it hears nothing.
  bool CanHaveFocus(const Widget& widget) const;
  // Hears Tab when Ctrl is held, in place of the widget with the focus.
  std::weak_ptr<Widget> ctrl_tab_target;
  // The topmost that can be hit there; none when that one is disabled.
  Widget* WidgetUnderPoint(int x, int y) const;

  // As long as the widget is in the window, those behind it hear neither the mouse nor the keys, or whatever
  // else is switched.
  void PushModalLayer(Widget& widget,
                      const FlagChange& behind = {.remove = widget_flag::mouse | widget_flag::focus});
  // Ends the layer while the widget stays. Only the topmost can end so.
  void PopModalLayer(const Widget& widget);
  // What is switched while another program is in front; nothing at first.
  void SetInactiveFlagChange(const FlagChange& change);
  // Whether the flag is on for the widget now; see widget_flags.h.
  bool HasFlag(const Widget& widget, unsigned flag) const;

  // The popup goes with the first press outside of it.
  void SetPopupWidget(std::shared_ptr<Widget> widget);
  void RemovePopupWidget();

  void TickAll();
  void TickAllFraction(double updates) { TickChildrenFraction(*this, updates); }
  // When the desktop looks different.
  void HandleSysColorsChanged();

  void InvalidateAll() { InvalidateArea(bounds_); }
  void InvalidateArea(const Rect& area);
  // Draws what has changed since the last frame; false when nothing has.
  bool PaintDirty(MemoryImage& screen, bool quick_stretch);
  // Draws a widget with all that it holds, in the coordinates of what holds it.
  static void PaintTree(Widget& widget, const Graphics& graphics);

  // Lets go of the widgets that were removed. Never called while a widget's handler runs.
  void FlushDeferredDeletes();

 private:
  friend class Widget;
  friend class WidgetContainer;

  struct ModalLayer {
    Widget* widget;
    Widget* previous_focus;
    FlagChange behind;
  };

  Widget* KeyHearer() const;
  Widget* PickWidget(const WidgetContainer& container, int x, int y) const;
  bool IsBelowModal(const Widget& widget) const;
  void RecheckHover();
  // True when the pointer has come to another widget.
  bool UpdateHover();
  void TellMotion();
  void SetHover(Widget* widget);
  platform::Point MouseIn(const Widget& widget) const;
  void DropMouse(Widget& widget);
  void DropInput(Widget& widget);
  void EndModalLayer(const Widget& widget);
  void OnWidgetRemoved(Widget& widget);
  void TickChildren(const WidgetContainer& container, unsigned inherited);
  void TickChildrenFraction(const WidgetContainer& container, double updates);
  // What the container's children start from.
  unsigned InheritedFrom(const WidgetContainer& container) const;
  // `own` are the flags that the widget has got from what holds it and by its own change; `asked` those that
  // matter to the caller.
  unsigned WithModalLayer(const Widget& widget, unsigned own, unsigned asked) const;
  static void PaintTree(Widget& widget, const Graphics& graphics, unsigned inherited);
  std::vector<Widget*> Overlays() const;

  Cursor& cursor_;
  bool active_ = true;
  std::bitset<256> keys_;
  Widget* focus_ = nullptr;

  platform::Point mouse_{0, 0};
  bool mouse_in_window_ = false;
  Widget* hover_ = nullptr;
  // From the first press to the last release. The widget is none when nothing was hit.
  Widget* captured_ = nullptr;
  std::bitset<3> captured_buttons_;

  FlagChange inactive_change_;
  std::vector<ModalLayer> modal_layers_;
  Widget* popup_ = nullptr;

  unsigned update_count_ = 0;
  DirtyArea dirty_;
  std::vector<std::shared_ptr<Widget>> removed_;
};

}  // namespace Plim
