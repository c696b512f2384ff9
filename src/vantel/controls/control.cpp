/*
 * Ties each control to a widget that carries it in the window's tree. Place, size, visibility and
 * enabled state are kept in the widget alone, while parent_ mirrors the tree on the side of the
 * controls. add_child, detach and the destructor change both together, so that neither points to
 * something gone.
 */
#include "vantel/controls/control.h"

#include <utility>

#include "framework/widgets/widget_manager.h"
#include "vantel/controls/control_widget.h"
#include "vantel/screens/basic_screen.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {

Control::Control(std::string skin_path)
    : skin_path_(std::move(skin_path)), widget_(std::make_shared<ControlWidget>(*this)) {
  if (skin_path_.empty()) return;
  properties_.emplace(skin(), skin_path_);
  properties_->follow<Point2<int>>("position", [this](const auto& position) { set_position(position); });
  properties_->follow<Dimensions2<int>>("dimensions",
                                        [this](const auto& dimensions) { set_dimensions(dimensions); });
}

Control::Control(Control& parent, std::string skin_path) : Control(std::move(skin_path)) {
  parent.add_child(*this);
}

Control::~Control() {
  // The widget is shared and may outlive the control; with the pointer cleared it paints nothing
  // and control_of finds none.
  widget_->control = nullptr;
  // Children may live on, so they must forget this parent. This has to happen while the widget
  // still lists them.
  for (const auto& child : widget_->Children()) {
    if (Control* const control = control_of(*child)) control->parent_ = nullptr;
  }
  widget_->RemoveAllChildren();
  detach();
}

void Control::add_child(Control& child) {
  // Detaching first keeps a widget from hanging in two places, also when the child already belongs
  // here.
  child.detach();
  widget_->AddChild(child.widget_);
  child.parent_ = this;
}

void Control::detach() {
  if (parent_) {
    parent_->widget_->RemoveChild(*widget_);
    // A control without a parent may still hang directly from the widget manager.
    parent_ = nullptr;
  } else if (widget_->Manager()) {
    widget_->Manager()->RemoveChild(*widget_);
  }
}

Point2<int> Control::position() const {
  return {widget_->GetBounds().x, widget_->GetBounds().y};
}

void Control::set_position(Point2<int> position) {
  widget_->MoveTo(position.x, position.y);
}

Dimensions2<int> Control::dimensions() const {
  return {widget_->Width(), widget_->Height()};
}

void Control::set_dimensions(Dimensions2<int> dimensions) {
  // Setting the same size again doesn't call on_resized.
  if (dimensions == this->dimensions()) return;
  widget_->SetBounds({position().x, position().y, dimensions.width, dimensions.height});
  on_resized();
}

bool Control::contains(Point2<int> point) const {
  return widget_->GetScreenBounds().Contains(point.x, point.y);
}

bool Control::visible() const {
  return widget_->IsShown();
}

void Control::set_visible(bool visible) {
  widget_->SetShown(visible);
}

bool Control::enabled() const {
  return !widget_->IsDisabled();
}

void Control::set_enabled(bool enabled) {
  widget_->SetDisabledState(!enabled);
}

void Control::update_widget() {
  widget_->Invalidate();
}

bool Control::on_top_screen() const {
  const Control* control = this;
  while (control->parent_) control = control->parent_;
  // Only a chain of parents that ends in a ScreenControl lies on a screen.
  const auto* const root = dynamic_cast<const ScreenControl*>(control);
  return root && root->screen().is_top();
}

// One hidden or disabled ancestor is enough to silence the control, as is a tree that hangs from
// no manager.
bool Control::can_hear() const {
  for (const Control* control = this; control; control = control->parent_) {
    if (!control->visible() || !control->enabled()) return false;
  }
  return widget_->Manager() != nullptr;
}

Plim::Widget& Control::widget() const {
  return *widget_;
}

}  // namespace zarno::vantel
