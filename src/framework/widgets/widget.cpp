#include "framework/widgets/widget.h"

#include "framework/widgets/widget_manager.h"
#include "platform/keys.h"

namespace Plim {

void Widget::SetBounds(const Rect& bounds) {
  if (bounds == bounds_) return;
  Invalidate();
  bounds_ = bounds;
  Invalidate();
  OnBoundsChanged();
}

void Widget::SetShown(bool shown) {
  if (shown == shown_) return;
  Invalidate();
  shown_ = shown;
  Invalidate();
}

void Widget::SetDisabledState(bool disabled) {
  if (disabled == disabled_) return;
  disabled_ = disabled;
  if (disabled && manager_) manager_->DropInput(*this);
  Invalidate();
}

void Widget::InvalidateArea(const Rect& area) {
  if (!manager_) return;
  Rect seen = area;
  for (const WidgetContainer* place = this; place; place = place->parent_) {
    if (!place->shown_) return;
    seen = IntersectRect(seen, {0, 0, place->Width(), place->Height()});
    seen.x += place->bounds_.x;
    seen.y += place->bounds_.y;
  }
  manager_->dirty_.Add(seen);
}

Color Widget::GetColorAt(std::size_t index) const {
  return index < colors_.size() ? colors_[index] : Color();
}

void Widget::SetColorAt(std::size_t index, const Color& color) {
  if (index >= colors_.size()) colors_.resize(index + 1);
  colors_[index] = color;
  Invalidate();
}

bool Widget::HasFocus() const {
  return manager_ && manager_->focus_ == this && manager_->active_;
}

bool Widget::IsOver() const {
  return manager_ && manager_->hover_ == this;
}

bool Widget::IsDown() const {
  return manager_ && manager_->captured_ == this;
}

void Widget::OnKeyDown(int key) {
  if (key != platform::key::tab) return;
  const auto next = (manager_->IsKeyDown(platform::key::shift) ? tab_previous : tab_next).lock();
  if (next) manager_->SetFocusWidget(next.get());
}

void Widget::UseCursor(CursorNumber number) const {
  if (manager_) manager_->GetCursor().SetCursorNumber(number);
}

void Widget::Attach(WidgetManager& manager) {
  if (manager_) return;
  manager_ = &manager;
  OnAttachedToManager();
  const auto children = children_;
  for (const auto& child : children) child->Attach(manager);
}

void Widget::Detach() {
  if (!manager_) return;
  const auto children = children_;
  for (const auto& child : children) child->Detach();
  manager_->OnWidgetRemoved(*this);
  manager_ = nullptr;
  OnDetachedFromManager();
}

}  // namespace Plim
