/*
 * Holds what widgets have in common: state whose changes mark the window for redrawing, questions
 * to the manager about focus and pointer, and helpers for centred text. Most changes end in
 * InvalidateArea, which follows the parents up to window coordinates. Attach and Detach carry the
 * manager through the whole tree below a widget; without a manager, invalidating does nothing.
 */
#include "framework/widgets/widget.h"

#include <algorithm>
#include <cstdlib>

#include "framework/widgets/widget_manager.h"
#include "platform/keys.h"

namespace Plim {

void Widget::SetBounds(const Rect& bounds) {
  if (bounds == bounds_) return;
  // Marks the old place; the call after the change marks the new one.
  Invalidate();
  bounds_ = bounds;
  Invalidate();
  OnBoundsChanged();
}

void Widget::SetShown(bool shown) {
  if (shown == shown_) return;
  // One of the two calls finds the widget hidden and does nothing. The first counts when hiding,
  // the second when showing.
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
  const bool clipped = manager_->HasFlag(*this, widget_flag::clip);
  for (const WidgetContainer* place = this; place; place = place->parent_) {
    // One hidden holder hides all below it, so there is nothing to redraw.
    if (!place->shown_) return;
    if (!clipped) continue;
    // Cut first, then move into the holder's coordinates. A widget 20 wide at x 90, in a holder
    // 100 wide at x 10, leaves 10 pixels from x 100.
    seen = IntersectRect(seen, {0, 0, place->Width(), place->Height()});
    seen.x += place->bounds_.x;
    seen.y += place->bounds_.y;
  }
  // Nobody knows how far it reaches without its limits.
  clipped ? manager_->dirty_.Add(seen) : manager_->InvalidateAll();
}

Color Widget::GetColorAt(std::size_t index, const Color& fallback) const {
  return index < colors_.size() ? colors_[index] : fallback;
}

void Widget::SetColorAt(std::size_t index, const Color& color) {
  if (index >= colors_.size()) colors_.resize(index + 1);
  colors_[index] = color;
  Invalidate();
}

void Widget::SetColors(const std::vector<Color>& colors) {
  colors_.clear();
  // Goes through the virtual SetColorAt, so that a subclass hears of each colour.
  for (std::size_t i = 0; i < colors.size(); ++i) SetColorAt(i, colors[i]);
  Invalidate();
}

void Widget::SetFlagChange(const FlagChange& change) {
  Invalidate();
  flag_change_ = change;
  Invalidate();
}

void Widget::SetOverlay(std::optional<int> layer) {
  overlay_ = layer;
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
  // A neighbour that no longer exists locks to null, and the focus stays.
  const auto next = (manager_->IsKeyDown(platform::key::shift) ? tab_previous : tab_next).lock();
  if (next && manager_->CanHaveFocus(*next)) manager_->SetFocusWidget(next.get());
}

void Widget::UseCursor(CursorNumber number) const {
  if (manager_) manager_->GetCursor().SetCursorNumber(number);
}

Rect Widget::PaintCenteredLine(const Graphics& graphics, int y, const std::u16string& text) const {
  const Font& font = *graphics.CurrentFont();
  const int width = font.TextWidth(text);
  const int x = (Width() - width) / 2;
  graphics.WriteText(text, x, y);
  return {x, y - font.AscentPixels(), width, font.HeightPixels()};
}

Rect Widget::PaintCenteredLineShadow(const Graphics& graphics, int y, const std::u16string& text,
                                     const Color& color, const Color& shadow, platform::Point offset) const {
  Graphics pen = graphics;
  pen.UseColor(shadow);
  pen.Offset(offset.x, offset.y);
  PaintCenteredLine(pen, y, text);
  pen.Offset(-offset.x, -offset.y);
  pen.UseColor(color);
  const Rect line = PaintCenteredLine(pen, y, text);
  // Covers text and shadow together: with an offset of -1, 2 the area starts 1 further left and is
  // 1 wider and 2 higher.
  return {line.x + std::min(offset.x, 0), line.y + std::min(offset.y, 0), line.width + std::abs(offset.x),
          line.height + std::abs(offset.y)};
}

void Widget::Attach(WidgetManager& manager) {
  if (manager_) return;
  manager_ = &manager;
  OnAttachedToManager();
  // A copy, since hooks may change children_ during the loop. Children added by the hook above are
  // attached already, and Attach returns at once for them.
  const auto children = children_;
  for (const auto& child : children) child->Attach(manager);
}

void Widget::Detach() {
  if (!manager_) return;
  const auto children = children_;
  for (const auto& child : children) child->Detach();
  // Children leave first, and the manager is told while manager_ is still set. The hook below runs
  // without one.
  manager_->OnWidgetRemoved(*this);
  manager_ = nullptr;
  OnDetachedFromManager();
}

}  // namespace Plim
