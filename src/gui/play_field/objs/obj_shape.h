#pragma once

#include "gui/play_field/objs/obj_drawer.h"
#include "logic/objs/shape.h"

namespace zarno::game::gui {

// An object is where its drawer has put it, and can be clicked where the picture isn't transparent.
class ObjShape : public logic::Shape {
 public:
  explicit ObjShape(std::shared_ptr<ObjDrawer> drawer) : drawer_(std::move(drawer)) {}

  bool ready() const override { return drawer_->current() && drawer_->current()->image(); }
  math::Rect2<float> bounding_rect() const override;
  math::Rect2<float> visible_rect() const override;
  bool contains(math::Point2<float> point) const override;
  math::Point2<float> image_point_to_desktop(math::Point2<float> point) const override;
  void reset() override { drawer_->reset_current(); }

 private:
  std::shared_ptr<ObjDrawer> drawer_;
};

}  // namespace zarno::game::gui
