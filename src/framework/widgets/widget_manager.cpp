/*
 * Sends input to one widget of the window's tree, runs updates over the tree and repaints its
 * dirty parts. A widget's flags are worked out from the window downwards, with the topmost modal
 * layer's change put on last for what lies behind it. Focus, hover, capture, popup and layers are
 * raw pointers, so OnWidgetRemoved clears them and keeps the widget in removed_ until
 * FlushDeferredDeletes. Handlers may change this state while they run, so members are set before a
 * handler is called and often read again after.
 */
#include "framework/widgets/widget_manager.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "platform/keys.h"

namespace Plim {

WidgetManager::WidgetManager(Cursor& cursor) : cursor_(cursor) {
  manager_ = this;
}

void WidgetManager::SetSize(int width, int height) {
  bounds_ = {0, 0, width, height};
  InvalidateAll();
}

// Focus

bool WidgetManager::IsKeyDown(int key) const {
  return key >= 0 && key < static_cast<int>(keys_.size()) && keys_[static_cast<std::size_t>(key)];
}

void WidgetManager::HandleKeyPress(int key) {
  if (key >= 0 && key < static_cast<int>(keys_.size())) keys_.set(static_cast<std::size_t>(key));
  if (Widget* const hearer = KeyHearer()) hearer->OnKeyDown(key);
}

void WidgetManager::HandleKeyRelease(int key) {
  if (key >= 0 && key < static_cast<int>(keys_.size())) keys_.reset(static_cast<std::size_t>(key));
  // Letting go of Tab under a held Ctrl isn't reported, as that pair belongs to ctrl_tab_target.
  const bool switches = key == platform::key::tab && IsKeyDown(platform::key::control);
  Widget* const hearer = KeyHearer();
  if (hearer && !switches) hearer->OnKeyUp(key);
}

void WidgetManager::HandleTypedChar(char16_t unit) {
  if (unit == platform::key::tab && IsKeyDown(platform::key::control)) {
    if (const auto target = ctrl_tab_target.lock()) target->OnCharTyped(unit);
    return;
  }
  if (Widget* const hearer = KeyHearer()) hearer->OnCharTyped(unit);
}

void WidgetManager::HandleWheel(int notches) {
  if (Widget* const hearer = KeyHearer()) hearer->OnMouseWheel(notches);
}

void WidgetManager::SetFocusWidget(Widget* widget) {
  if (widget == focus_) return;
  // With focus_ empty during OnFocusLost, a handler's own SetFocusWidget stands. While inactive
  // the focus changes silently, and HandleAppActivated tells whoever has it by then.
  Widget* const old = std::exchange(focus_, nullptr);
  if (old && active_) old->OnFocusLost();
  // The old one may have passed the focus on by itself.
  if (focus_ || !widget || !CanHaveFocus(*widget)) return;
  focus_ = widget;
  if (active_) widget->OnFocusGained();
}

bool WidgetManager::CanHaveFocus(const Widget& widget) const {
  return widget.Manager() == this && !widget.IsDisabled() && HasFlag(widget, widget_flag::focus);
}

// A hidden widget keeps the focus, but hears nothing.
Widget* WidgetManager::KeyHearer() const {
  for (const WidgetContainer* place = focus_; place; place = place->parent_) {
    if (!place->shown_) return nullptr;
  }
  return focus_;
}

void WidgetManager::HandleAppActivated() {
  if (std::exchange(active_, true)) return;
  if (inactive_change_.add | inactive_change_.remove) InvalidateAll();
  if (focus_) focus_->OnFocusGained();
}

void WidgetManager::HandleAppDeactivated() {
  if (!active_) return;
  // Keys are released first, so that the widget hears OnKeyUp before OnFocusLost.
  for (int key = 0; key < static_cast<int>(keys_.size()); ++key) {
    if (IsKeyDown(key)) HandleKeyRelease(key);
  }
  active_ = false;
  if (inactive_change_.add | inactive_change_.remove) InvalidateAll();
  if (focus_) focus_->OnFocusLost();
  DropMouseCapture();
}

// Mouse

Widget* WidgetManager::PickWidget(const WidgetContainer& container, int x, int y) const {
  const auto& children = container.Children();
  // The last child lies on top, so the first hit from the back wins. Window point (50, 40) becomes
  // (20, 15) in a child at (30, 25).
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    Widget& widget = **child;
    const Rect& bounds = widget.GetBounds();
    // A widget without the mouse flag lets the pointer through, children included. Modal layers
    // aren't looked at here: a widget behind one is still found, and WidgetUnderPoint answers null
    // instead of trying what lies beneath.
    const bool can_be_hit = widget.flag_change_.Apply(widget_flag::mouse) & widget_flag::mouse;
    if (!can_be_hit || !widget.IsShown() || !bounds.Contains(x, y)) continue;
    const int inner_x = x - bounds.x;
    const int inner_y = y - bounds.y;
    if (Widget* hit = PickWidget(widget, inner_x, inner_y)) return hit;
    const Rect sensitive = widget.insets.Inside({0, 0, bounds.width, bounds.height});
    if (widget.mouse_visible && sensitive.Contains(inner_x, inner_y) &&
        widget.IsPointOpaque(inner_x, inner_y))
      return &widget;
  }
  return nullptr;
}

Widget* WidgetManager::WidgetUnderPoint(int x, int y) const {
  Widget* const widget = PickWidget(*this, x, y);
  return widget && !widget->IsDisabled() && HasFlag(*widget, widget_flag::mouse) ? widget : nullptr;
}

void WidgetManager::SetHover(Widget* widget) {
  if (widget == hover_) return;
  if (Widget* const old = std::exchange(hover_, nullptr)) {
    if (old->hand_cursor) cursor_.SetCursorNumber(CursorNumber::arrow);
    old->OnMouseLeave();
  }
  // The old widget's OnMouseLeave may have taken the new one out of the window.
  if (!widget || widget->Manager() != this) return;
  hover_ = widget;
  if (widget->hand_cursor) cursor_.SetCursorNumber(CursorNumber::hand);
  widget->OnMouseEnter();
}

void WidgetManager::RecheckHover() {
  if (UpdateHover() && !captured_) TellMotion();
}

bool WidgetManager::UpdateHover() {
  Widget* under = mouse_in_window_ ? WidgetUnderPoint(mouse_.x, mouse_.y) : nullptr;
  // While a button is held, only the captured widget can be hovered: dragged from one widget onto
  // another, the pointer leaves the first and enters the second after the release.
  if (captured_buttons_.any() && under != captured_) under = nullptr;
  const Widget* const before = hover_;
  SetHover(under);
  return hover_ && hover_ != before;
}

platform::Point WidgetManager::MouseIn(const Widget& widget) const {
  const Rect bounds = widget.GetScreenBounds();
  // Negative when the pointer is left of or above a captured widget: 90 - 100 gives -10.
  return {mouse_.x - bounds.x, mouse_.y - bounds.y};
}

void WidgetManager::HandleMouseMotion(int x, int y) {
  const bool moved = !mouse_in_window_ || x != mouse_.x || y != mouse_.y;
  mouse_ = {x, y};
  mouse_in_window_ = true;
  const bool entered = UpdateHover();
  if (moved || (entered && !captured_)) TellMotion();
}

void WidgetManager::TellMotion() {
  Widget* const hearer = captured_buttons_.any() ? captured_ : hover_;
  if (!hearer) return;
  const platform::Point point = MouseIn(*hearer);
  if (captured_)
    hearer->OnMouseDrag(point.x, point.y);
  else
    hearer->OnMouseMove(point.x, point.y);
}

void WidgetManager::HandleMouseLeftWindow() {
  mouse_in_window_ = false;
  SetHover(nullptr);
}

void WidgetManager::HandleMousePress(int x, int y, MouseButton button, int clicks) {
  HandleMouseMotion(x, y);
  // popup_ is a child of the window itself, so its bounds need no conversion. The press that
  // closes it still goes on to the widget it hits.
  if (popup_ && !popup_->GetBounds().Contains(x, y)) {
    RemovePopupWidget();
    RecheckHover();
  }
  // A second button pressed meanwhile goes to the widget that the first one picked.
  if (captured_buttons_.none()) captured_ = WidgetUnderPoint(x, y);
  captured_buttons_.set(static_cast<std::size_t>(button));
  if (captured_ && captured_->wants_focus) SetFocusWidget(captured_);
  // Whoever lost the focus may have removed it.
  if (!captured_) return;
  const platform::Point point = MouseIn(*captured_);
  captured_->OnMousePress(point.x, point.y, button, clicks);
}

void WidgetManager::HandleMouseRelease(int x, int y, MouseButton button) {
  HandleMouseMotion(x, y);
  const auto index = static_cast<std::size_t>(button);
  if (!captured_buttons_[index]) return;
  captured_buttons_.reset(index);
  // The last button ends the capture before the handler runs, so removing the widget there doesn't
  // release it twice.
  if (Widget* const widget = captured_buttons_.any() ? captured_ : std::exchange(captured_, nullptr)) {
    const platform::Point point = MouseIn(*widget);
    widget->OnMouseRelease(point.x, point.y, button);
  }
  RecheckHover();
}

void WidgetManager::DropMouseCapture() {
  // Emptied first, so that a handler which removes the widget finds nothing left to release.
  const std::bitset<3> held = std::exchange(captured_buttons_, {});
  Widget* const widget = std::exchange(captured_, nullptr);
  if (!widget) return;
  // Without the pointer on it, a release is no click.
  SetHover(nullptr);
  const platform::Point point = MouseIn(*widget);
  for (const MouseButton button : {MouseButton::left, MouseButton::right, MouseButton::middle}) {
    if (held[static_cast<std::size_t>(button)]) widget->OnMouseRelease(point.x, point.y, button);
  }
}

void WidgetManager::DropMouse(Widget& widget) {
  if (hover_ == &widget) SetHover(nullptr);
  if (captured_ == &widget) DropMouseCapture();
}

void WidgetManager::DropInput(Widget& widget) {
  DropMouse(widget);
  if (focus_ == &widget) SetFocusWidget(nullptr);
}

// Layers

void WidgetManager::PushModalLayer(Widget& widget, const FlagChange& behind) {
  // Pushed before HasFlag is asked, and with the focus saved before it may be dropped. The widget
  // must be in the window by now: IsBelowModal looks for it in the tree, and without it nothing
  // counts as behind.
  modal_layers_.push_back({&widget, focus_, behind});
  for (Widget* const user : {hover_, captured_}) {
    if (user && !HasFlag(*user, widget_flag::mouse)) DropMouse(*user);
  }
  if (focus_ && !HasFlag(*focus_, widget_flag::focus)) SetFocusWidget(nullptr);
  if ((behind.add | behind.remove) & (widget_flag::draw | widget_flag::clip)) InvalidateAll();
}

void WidgetManager::PopModalLayer(const Widget& widget) {
  if (!modal_layers_.empty() && modal_layers_.back().widget == &widget) EndModalLayer(widget);
}

void WidgetManager::SetInactiveFlagChange(const FlagChange& change) {
  inactive_change_ = change;
  InvalidateAll();
}

unsigned WidgetManager::InheritedFrom(const WidgetContainer& container) const {
  if (&container == this) return active_ ? widget_flag::usual : inactive_change_.Apply(widget_flag::usual);
  // A widget that is just being removed has nothing above it any more.
  const unsigned above = container.parent_ ? InheritedFrom(*container.parent_) : widget_flag::usual;
  // The nearest change is applied last and wins. usual is 61: a container that removes mouse (16)
  // hands down 45, and a child that adds it again is back at 61.
  return static_cast<const Widget&>(container).flag_change_.Apply(above);
}

unsigned WidgetManager::WithModalLayer(const Widget& widget, unsigned own, unsigned asked) const {
  if (modal_layers_.empty()) return own;
  const unsigned changed = modal_layers_.back().behind.Apply(own);
  // The walk through the tree is spared when no asked flag would change, so the result holds for
  // those alone. With own 61 and the default layer, 13 is left and 48 differs: mouse (16) needs
  // the walk, draw (4) doesn't.
  return (changed ^ own) & asked && IsBelowModal(widget) ? changed : own;
}

bool WidgetManager::HasFlag(const Widget& widget, unsigned flag) const {
  return WithModalLayer(widget, InheritedFrom(widget), flag) & flag;
}

bool WidgetManager::IsBelowModal(const Widget& widget) const {
  if (modal_layers_.empty()) return false;
  // From the top down: whoever is met first lies above, and a widget lies below its children.
  const Widget* const modal = modal_layers_.back().widget;
  const auto find_first = [&](const auto& self, const WidgetContainer& container) -> const Widget* {
    const auto& children = container.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
      if (const Widget* found = self(self, **child)) return found;
      if (child->get() == &widget || child->get() == modal) return child->get();
    }
    return nullptr;
  };
  // The modal widget's children are met before it and aren't behind it; the widgets that hold it
  // are met later and are.
  return &widget != modal && find_first(find_first, *this) == modal;
}

void WidgetManager::EndModalLayer(const Widget& widget) {
  const auto layer = std::find_if(modal_layers_.begin(), modal_layers_.end(),
                                  [&](const ModalLayer& each) { return each.widget == &widget; });
  if (layer == modal_layers_.end()) return;
  Widget* const previous_focus = layer->previous_focus;
  if ((layer->behind.add | layer->behind.remove) & (widget_flag::draw | widget_flag::clip)) InvalidateAll();
  const auto above = modal_layers_.erase(layer);
  // A layer in the middle ends when its widget is removed. The one above inherits its previous
  // focus if it has none, so the focus still finds its way back when that one ends.
  if (above != modal_layers_.end()) {
    if (!above->previous_focus) above->previous_focus = previous_focus;
  } else if (!focus_) {
    SetFocusWidget(previous_focus);
  }
}

void WidgetManager::OnWidgetRemoved(Widget& widget) {
  // The focus is given up first, so that EndModalLayer finds none and can hand it back; the widget
  // is struck from the layers before that, lest it get the focus again.
  DropInput(widget);
  if (popup_ == &widget) popup_ = nullptr;
  for (ModalLayer& layer : modal_layers_) {
    if (layer.previous_focus == &widget) layer.previous_focus = nullptr;
  }
  EndModalLayer(widget);
  removed_.push_back(widget.shared_from_this());
}

// The list is moved out before it is cleared, so that a removal in a destructor adds to a fresh
// one.
void WidgetManager::FlushDeferredDeletes() {
  // They may remove others when they go.
  while (!removed_.empty()) std::exchange(removed_, {}).clear();
}

void WidgetManager::SetPopupWidget(std::shared_ptr<Widget> widget) {
  RemovePopupWidget();
  Widget* const popup = widget.get();
  AddChild(std::move(widget));
  popup_ = popup;
}

void WidgetManager::RemovePopupWidget() {
  if (popup_) RemoveChild(*popup_);
}

// Updates and frames

void WidgetManager::TickAll() {
  ++update_count_;
  // Widgets may have come, gone or moved under the resting pointer.
  RecheckHover();
  TickChildren(*this, InheritedFrom(*this));
}

// Whatever a widget does to the tree, and even when it runs a whole update inside its own, each one that is
// still there has its turn once.
void WidgetManager::TickChildren(const WidgetContainer& container, unsigned inherited) {
  // A copy, because Tick may change the list; it also keeps a removed child alive until its
  // manager has been checked.
  const auto children = container.Children();
  for (const auto& child : children) {
    if (child->Manager() != this) continue;
    const unsigned own = child->flag_change_.Apply(inherited);
    const unsigned flags = WithModalLayer(*child, own, widget_flag::update | widget_flag::redraw);
    if (flags & widget_flag::redraw) child->Invalidate();
    // If one widget's Tick runs a whole update and raises the count from 7 to 8, its sibling is
    // marked 8 in there; the outer pass then finds 8 again and skips it.
    if (flags & widget_flag::update && std::exchange(child->last_update_, update_count_) != update_count_)
      child->Tick();
    // own goes down without the modal change, which would otherwise reach a modal widget through
    // the parent that counts as behind it.
    TickChildren(*child, own);
  }
}

void WidgetManager::TickChildrenFraction(const WidgetContainer& container, double updates) {
  const auto children = container.Children();
  for (const auto& child : children) {
    if (child->Manager() != this) continue;
    if (HasFlag(*child, widget_flag::update)) child->TickFraction(updates);
    TickChildrenFraction(*child, updates);
  }
}

void WidgetManager::HandleSysColorsChanged() {
  const auto tell = [&](const auto& self, const WidgetContainer& container) -> void {
    const auto children = container.Children();
    for (const auto& child : children) {
      child->OnSysColorsChanged();
      self(self, *child);
    }
  };
  tell(tell, *this);
  InvalidateAll();
}

void WidgetManager::InvalidateArea(const Rect& area) {
  dirty_.Add(IntersectRect(area, bounds_));
}

bool WidgetManager::PaintDirty(MemoryImage& screen, bool quick_stretch) {
  // Emptied first: what is invalidated during painting waits for the next frame.
  const DirtyArea dirty = std::exchange(dirty_, {});
  const unsigned inherited = InheritedFrom(*this);
  const std::vector<Widget*> overlays = dirty.Parts().empty() ? std::vector<Widget*>() : Overlays();
  for (const Rect& part : dirty.Parts()) {
    Graphics graphics(screen);
    graphics.UseQuickStretch(quick_stretch);
    graphics.UseBilinear(!quick_stretch);
    graphics.NarrowClip(part);
    const auto covers = [&](const std::shared_ptr<Widget>& widget) {
      return widget->opaque && widget->IsShown() && IntersectRect(widget->GetBounds(), part) == part &&
             HasFlag(*widget, widget_flag::draw);
    };
    const auto cover = std::find_if(children_.rbegin(), children_.rend(), covers);
    if (cover == children_.rend()) graphics.FillBox(part);
    // base() lies one past the child found: if the middle of three covers, base() is the third and
    // lowest the second.
    const auto lowest = cover == children_.rend() ? children_.begin() : std::prev(cover.base());
    auto overlay = overlays.begin();
    // Paints the overlays numbered below end that are still due: with children of layers 0 and 5,
    // number 3 comes between them. Those hidden by the cover aren't painted, but the iterator
    // still moves past them.
    const auto paint_overlays = [&](int end, bool seen) {
      for (; overlay != overlays.end() && (*overlay)->overlay_ < end; ++overlay) {
        // The clip is the dirty part alone, so an overlay may reach beyond its widget.
        Graphics own = graphics;
        const Rect place = (*overlay)->GetScreenBounds();
        own.Offset(place.x, place.y);
        if (seen) (*overlay)->PaintOverlay(own);
      }
    };
    // Walks children_ itself, not a copy, so painting must not add or remove children of the
    // window.
    for (auto child = children_.begin(); child != children_.end(); ++child) {
      paint_overlays((*child)->overlay_layer, cover == children_.rend() || child > lowest);
      if (child >= lowest) PaintTree(**child, graphics, inherited);
    }
    paint_overlays(std::numeric_limits<int>::max(), true);
  }
  return !dirty.Parts().empty();
}

// The lowest first.
std::vector<Widget*> WidgetManager::Overlays() const {
  std::vector<Widget*> overlays;
  const auto collect = [&](const auto& self, const WidgetContainer& container) -> void {
    for (const auto& child : container.Children()) {
      if (!child->IsShown()) continue;
      if (child->overlay_) overlays.push_back(child.get());
      self(self, *child);
    }
  };
  collect(collect, *this);
  // Stable, so that equal numbers stay in tree order, a parent before its children.
  std::ranges::stable_sort(overlays, {}, [](const Widget* widget) { return *widget->overlay_; });
  return overlays;
}

void WidgetManager::PaintTree(Widget& widget, const Graphics& graphics) {
  const WidgetManager* const manager = widget.Manager();
  PaintTree(widget, graphics, manager ? manager->InheritedFrom(*widget.parent_) : widget_flag::usual);
}

void WidgetManager::PaintTree(Widget& widget, const Graphics& graphics, unsigned inherited) {
  if (!widget.IsShown()) return;
  const unsigned own_flags = widget.flag_change_.Apply(inherited);
  const unsigned flags = widget.Manager() ? widget.Manager()->WithModalLayer(
                                                widget, own_flags, widget_flag::draw | widget_flag::clip)
                                          : own_flags;
  Graphics inner = graphics;
  inner.Offset(widget.GetBounds().x, widget.GetBounds().y);
  if (flags & widget_flag::clip) inner.NarrowClip({0, 0, widget.Width(), widget.Height()});
  if (inner.ClipRect().IsEmpty()) return;
  // A copy, so that what Paint sets doesn't carry over to the children, which are visited even
  // without the draw flag.
  Graphics own = inner;
  if (flags & widget_flag::draw) widget.Paint(own);
  for (const auto& child : widget.Children()) PaintTree(*child, inner, own_flags);
}

}  // namespace Plim
