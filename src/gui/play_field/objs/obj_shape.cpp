/*
 * Tells where an object is on the screen from the picture and the corner that its drawer holds at
 * the moment, so the answers change with each put(). Until a picture is ready they are empty, zero
 * or false.
 */
#include "gui/play_field/objs/obj_shape.h"

namespace zarno::game::gui {

math::Rect2<float> ObjShape::bounding_rect() const {
  if (!ready()) return {};
  const auto [x, y] = drawer_->top_left();
  const auto [width, height] = drawer_->current()->place().box().dimensions();
  return {x, y, x + width, y + height};
}

math::Rect2<float> ObjShape::visible_rect() const {
  if (!ready()) return {};
  const auto [x, y] = drawer_->top_left();
  const auto [left, top, right, bottom] = drawer_->current()->visible_box();
  const auto at = [](float origin, int pixel) { return origin + static_cast<float>(pixel); };
  return {at(x, left), at(y, top), at(x, right), at(y, bottom)};
}

bool ObjShape::contains(math::Point2<float> point) const {
  if (!ready()) return false;
  // Taking away the corner gives the picture's own pixels: with the corner at (100, 50), the point
  // (105.7, 60) asks about pixel (5, 10).
  const auto [x, y] = point - drawer_->top_left();
  return drawer_->current()->is_visible(static_cast<int>(x), static_cast<int>(y));
}

math::Point2<float> ObjShape::image_point_to_desktop(math::Point2<float> point) const {
  if (!ready()) return {};
  const auto [x, y] = drawer_->top_left();
  return drawer_->current()->map_point(point) + math::Vector2<float>{x, y};
}

}  // namespace zarno::game::gui
