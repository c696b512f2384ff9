/*
 * Keeps child widgets in a list sorted by priority, where later ones lie above, and ties them to
 * their parent and manager. Adding and reordering both go through Insert, which keeps the sorting;
 * removing and reordering take the child out with Take. The parent link has to be there whenever a
 * child is invalidated, because the marked area is found by way of the parents.
 */
#include "framework/widgets/widget_container.h"

#include <algorithm>

#include "framework/widgets/widget.h"
#include "framework/widgets/widget_manager.h"

namespace Plim {

// Children are shared and may outlive their holder, so their pointers to it and to the manager are
// cleared. No detach hooks run here.
WidgetContainer::~WidgetContainer() {
  for (const auto& child : children_) {
    child->parent_ = nullptr;
    child->ForgetManager();
  }
}

void WidgetContainer::ForgetManager() {
  manager_ = nullptr;
  for (const auto& child : children_) child->ForgetManager();
}

Rect WidgetContainer::GetScreenBounds() const {
  Rect bounds = bounds_;
  // Only the corner moves: x 5 in a holder at x 10 gives 15. The size stays, even where a holder
  // would cut it.
  for (const WidgetContainer* holder = parent_; holder; holder = holder->parent_) {
    bounds.x += holder->bounds_.x;
    bounds.y += holder->bounds_.y;
  }
  return bounds;
}

void WidgetContainer::AddChild(std::shared_ptr<Widget> child) {
  if (child->parent_ == this) return;
  // Leaving the old holder also detaches the child, without which Attach would keep the old
  // manager.
  if (child->parent_) child->parent_->RemoveChild(*child);
  Widget& added = *child;
  Insert(std::move(child), children_.size());
  added.parent_ = this;
  if (manager_) added.Attach(*manager_);
  added.Invalidate();
}

void WidgetContainer::RemoveChild(Widget& child) {
  if (child.parent_ != this) return;
  // Comes before the parent link is cut, while the area can still be found.
  child.Invalidate();
  // Keeps the child alive until Detach is done, even if the list held the last reference.
  const std::shared_ptr<Widget> removed = Take(child);
  removed->parent_ = nullptr;
  removed->Detach();
}

void WidgetContainer::RemoveAllChildren() {
  while (!children_.empty()) RemoveChild(*children_.back());
}

void WidgetContainer::MoveChildToFront(Widget& child) {
  // Insert caps the position, so it doesn't matter whether the size is read before or after the
  // child is taken out.
  if (child.parent_ == this) Reinsert(Take(child), children_.size());
}

void WidgetContainer::MoveChildToBack(Widget& child) {
  if (child.parent_ == this) Reinsert(Take(child), 0);
}

void WidgetContainer::PlaceChildBehind(Widget& child, const Widget& reference) {
  if (child.parent_ == this && &child != &reference) Reinsert(Take(child), PositionOf(reference));
}

void WidgetContainer::PlaceChildInFront(Widget& child, const Widget& reference) {
  if (child.parent_ == this && &child != &reference) Reinsert(Take(child), PositionOf(reference) + 1);
}

std::size_t WidgetContainer::PositionOf(const Widget& child) const {
  const auto found = std::find_if(children_.begin(), children_.end(),
                                  [&](const auto& each) { return each.get() == &child; });
  return static_cast<std::size_t>(found - children_.begin());
}

// The child must be in the list, which callers make sure of by checking its parent; for a stranger
// PositionOf gives the end.
std::shared_ptr<Widget> WidgetContainer::Take(const Widget& child) {
  const auto place = children_.begin() + static_cast<std::ptrdiff_t>(PositionOf(child));
  std::shared_ptr<Widget> taken = std::move(*place);
  children_.erase(place);
  return taken;
}

void WidgetContainer::Insert(std::shared_ptr<Widget> child, std::size_t position) {
  const auto [first, last] =
      std::equal_range(children_.begin(), children_.end(), child,
                       [](const auto& a, const auto& b) { return a->priority < b->priority; });
  const auto wanted = children_.begin() + static_cast<std::ptrdiff_t>(std::min(position, children_.size()));
  // The position counts only within the same priority. With priorities 0, 0, 5, a new 0 wanted at
  // 3 lands at 2, and a new 5 wanted at 0 lands at 2 as well. A priority changed after adding
  // would break the search.
  children_.insert(std::clamp(wanted, first, last), std::move(child));
}

void WidgetContainer::Reinsert(std::shared_ptr<Widget> child, std::size_t position) {
  Widget& moved = *child;
  Insert(std::move(child), position);
  moved.Invalidate();
  moved.OnZOrderChanged();
}

}  // namespace Plim
