#include "framework/widgets/widget_manager.h"

#include <algorithm>
#include <utility>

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
  if (focus_) focus_->OnKeyDown(key);
}

void WidgetManager::HandleKeyRelease(int key) {
  if (key >= 0 && key < static_cast<int>(keys_.size())) keys_.reset(static_cast<std::size_t>(key));
  if (focus_) focus_->OnKeyUp(key);
}

void WidgetManager::HandleTypedChar(char16_t unit) {
  if (focus_) focus_->OnCharTyped(unit);
}

void WidgetManager::HandleWheel(int notches) {
  if (focus_) focus_->OnMouseWheel(notches);
}

void WidgetManager::SetFocusWidget(Widget* widget) {
  if (widget == focus_) return;
  Widget* const old = std::exchange(focus_, nullptr);
  if (old && active_) old->OnFocusLost();
  // The old one may have passed the focus on by itself.
  if (focus_ || !widget || widget->Manager() != this) return;
  focus_ = widget;
  if (active_) widget->OnFocusGained();
}

void WidgetManager::HandleAppActivated() {
  if (std::exchange(active_, true)) return;
  if (focus_) focus_->OnFocusGained();
}

void WidgetManager::HandleAppDeactivated() {
  if (!active_) return;
  for (int key = 0; key < static_cast<int>(keys_.size()); ++key) {
    if (IsKeyDown(key)) HandleKeyRelease(key);
  }
  active_ = false;
  if (focus_) focus_->OnFocusLost();
  DropMouseCapture();
}

// Mouse

Widget* WidgetManager::PickWidget(const WidgetContainer& container, int x, int y) const {
  const auto& children = container.Children();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    Widget& widget = **child;
    const Rect& bounds = widget.GetBounds();
    if (!widget.IsShown() || !bounds.Contains(x, y)) continue;
    const int inner_x = x - bounds.x;
    const int inner_y = y - bounds.y;
    if (Widget* hit = PickWidget(widget, inner_x, inner_y)) return hit;
    const auto& insets = widget.insets;
    const Rect sensitive{insets.left, insets.top, bounds.width - insets.left - insets.right,
                         bounds.height - insets.top - insets.bottom};
    if (widget.mouse_visible && sensitive.Contains(inner_x, inner_y) &&
        widget.IsPointOpaque(inner_x, inner_y))
      return &widget;
  }
  return nullptr;
}

Widget* WidgetManager::WidgetUnderPoint(int x, int y) const {
  Widget* const widget = PickWidget(*this, x, y);
  return widget && !widget->IsDisabled() && !IsBelowModal(*widget) ? widget : nullptr;
}

void WidgetManager::SetHover(Widget* widget) {
  if (widget == hover_) return;
  if (Widget* const old = std::exchange(hover_, nullptr)) {
    if (old->hand_cursor) cursor_.SetCursorNumber(CursorNumber::arrow);
    old->OnMouseLeave();
  }
  if (!widget || widget->Manager() != this) return;
  hover_ = widget;
  if (widget->hand_cursor) cursor_.SetCursorNumber(CursorNumber::hand);
  widget->OnMouseEnter();
}

void WidgetManager::RecheckHover() {
  Widget* under = mouse_in_window_ ? WidgetUnderPoint(mouse_.x, mouse_.y) : nullptr;
  if (captured_buttons_.any() && under != captured_) under = nullptr;
  SetHover(under);
}

platform::Point WidgetManager::MouseIn(const Widget& widget) const {
  const Rect bounds = widget.GetScreenBounds();
  return {mouse_.x - bounds.x, mouse_.y - bounds.y};
}

void WidgetManager::HandleMouseMotion(int x, int y) {
  const bool moved = !mouse_in_window_ || x != mouse_.x || y != mouse_.y;
  mouse_ = {x, y};
  mouse_in_window_ = true;
  RecheckHover();
  if (!moved) return;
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
  if (popup_ && !popup_->GetBounds().Contains(x, y)) {
    RemovePopupWidget();
    RecheckHover();
  }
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
  if (Widget* const widget = captured_buttons_.any() ? captured_ : std::exchange(captured_, nullptr)) {
    const platform::Point point = MouseIn(*widget);
    widget->OnMouseRelease(point.x, point.y, button);
  }
  RecheckHover();
}

void WidgetManager::DropMouseCapture() {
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

void WidgetManager::DropInput(Widget& widget) {
  if (hover_ == &widget) SetHover(nullptr);
  if (captured_ == &widget) DropMouseCapture();
  if (focus_ == &widget) SetFocusWidget(nullptr);
}

// Layers

void WidgetManager::PushModalLayer(Widget& widget) {
  modal_layers_.push_back({&widget, focus_});
  for (Widget* const user : {hover_, captured_, focus_}) {
    if (user && IsBelowModal(*user)) DropInput(*user);
  }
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
  return &widget != modal && find_first(find_first, *this) == modal;
}

void WidgetManager::EndModalLayer(const Widget& widget) {
  const auto layer = std::find_if(modal_layers_.begin(), modal_layers_.end(),
                                  [&](const ModalLayer& each) { return each.widget == &widget; });
  if (layer == modal_layers_.end()) return;
  Widget* const previous_focus = layer->previous_focus;
  const auto above = modal_layers_.erase(layer);
  if (above != modal_layers_.end()) {
    if (!above->previous_focus) above->previous_focus = previous_focus;
  } else if (!focus_) {
    SetFocusWidget(previous_focus);
  }
}

void WidgetManager::OnWidgetRemoved(Widget& widget) {
  DropInput(widget);
  if (popup_ == &widget) popup_ = nullptr;
  for (ModalLayer& layer : modal_layers_) {
    if (layer.previous_focus == &widget) layer.previous_focus = nullptr;
  }
  EndModalLayer(widget);
  removed_.push_back(widget.shared_from_this());
}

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
  TickChildren(*this);
}

// Whatever a widget does to the tree, and even when it runs a whole update inside its own, each one that is
// still there has its turn once.
void WidgetManager::TickChildren(const WidgetContainer& container) {
  const auto children = container.Children();
  for (const auto& child : children) {
    if (child->Manager() != this) continue;
    if (std::exchange(child->last_update_, update_count_) != update_count_) child->Tick();
    TickChildren(*child);
  }
}

void WidgetManager::InvalidateArea(const Rect& area) {
  dirty_.Add(IntersectRect(area, bounds_));
}

bool WidgetManager::PaintDirty(MemoryImage& screen, bool quick_stretch) {
  const DirtyArea dirty = std::exchange(dirty_, {});
  for (const Rect& part : dirty.Parts()) {
    Graphics graphics(screen);
    graphics.UseQuickStretch(quick_stretch);
    graphics.UseBilinear(!quick_stretch);
    graphics.NarrowClip(part);
    const auto covers = [&](const std::shared_ptr<Widget>& widget) {
      return widget->opaque && widget->IsShown() && IntersectRect(widget->GetBounds(), part) == part;
    };
    const auto cover = std::find_if(children_.rbegin(), children_.rend(), covers);
    if (cover == children_.rend()) graphics.FillBox(part);
    const auto lowest = cover == children_.rend() ? children_.begin() : std::prev(cover.base());
    for (auto child = lowest; child != children_.end(); ++child) PaintTree(**child, graphics);
  }
  return !dirty.Parts().empty();
}

void WidgetManager::PaintTree(Widget& widget, const Graphics& graphics) {
  if (!widget.IsShown()) return;
  Graphics inner = graphics;
  inner.Offset(widget.GetBounds().x, widget.GetBounds().y);
  inner.NarrowClip({0, 0, widget.Width(), widget.Height()});
  if (inner.ClipRect().IsEmpty()) return;
  Graphics own = inner;
  widget.Paint(own);
  for (const auto& child : widget.Children()) PaintTree(*child, inner);
}

}  // namespace Plim
