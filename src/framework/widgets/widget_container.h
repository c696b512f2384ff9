#pragma once

#include <memory>
#include <vector>

#include "framework/rect.h"

namespace Plim {

class Widget;
class WidgetManager;

// What holds widgets: the window as a whole, and every widget in it. The children lie inside its rectangle,
// the last one on top, and belong to it. A child that is removed lives until the main loop's step has ended,
// so that a widget may be removed by its own handler.
class WidgetContainer {
 public:
  WidgetContainer() = default;
  WidgetContainer(const WidgetContainer&) = delete;
  WidgetContainer& operator=(const WidgetContainer&) = delete;
  virtual ~WidgetContainer();

  // None while it isn't in a window.
  WidgetManager* Manager() const { return manager_; }
  // In the coordinates of what holds it.
  const Rect& GetBounds() const { return bounds_; }
  int Width() const { return bounds_.width; }
  int Height() const { return bounds_.height; }
  // In the window.
  Rect GetScreenBounds() const;

  const std::vector<std::shared_ptr<Widget>>& Children() const { return children_; }
  // On top of its priority; it leaves what held it before.
  void AddChild(std::shared_ptr<Widget> child);
  void RemoveChild(Widget& child);
  void RemoveAllChildren();

  // Within the child's priority.
  void MoveChildToFront(Widget& child);
  void MoveChildToBack(Widget& child);
  void PlaceChildBehind(Widget& child, const Widget& reference);
  void PlaceChildInFront(Widget& child, const Widget& reference);

 private:
  friend class Widget;
  friend class WidgetManager;

  std::size_t PositionOf(const Widget& child) const;
  std::shared_ptr<Widget> Take(const Widget& child);
  // As near to the position as the child's priority allows.
  void Insert(std::shared_ptr<Widget> child, std::size_t position);
  void Reinsert(std::shared_ptr<Widget> child, std::size_t position);
  void ForgetManager();

  WidgetContainer* parent_ = nullptr;
  WidgetManager* manager_ = nullptr;
  Rect bounds_;
  bool shown_ = true;
  std::vector<std::shared_ptr<Widget>> children_;
};

}  // namespace Plim
