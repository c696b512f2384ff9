/*
 * Keeps a flat list of the objects' bounding rectangles and answers which objects lie at or near a
 * point. A search finds the window under the point, then goes through the planes from index 0,
 * narrows each by rectangles and decides by the exact shapes. Update rebuilds the list, and since
 * it holds plain pointers, an object must be forgotten before it is destroyed.
 */
#include "logic/game/click_zones.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "logic/config.h"
#include "logic/game/game.h"
#include "logic/objs/material_obj.h"
#include "logic/objs_data/presentation_data.h"

namespace zarno::game::logic {
namespace {

using Rect = math::Rect2<float>;
using Point = math::Point2<float>;

Rect box_around(Point point, float size) {
  const float left = point.x - size / 2;
  const float top = point.y - size / 2;
  return {left, top, left + size, top + size};
}

// Only the four corners are tried against the shape, so one lying wholly between them is near only
// if its presentation has take_by_box, which compares rectangles.
bool is_near(const MaterialObj& obj, const Rect& box) {
  const Shape& shape = *obj.shape();
  const Point corners[] = {
      {box.left, box.top}, {box.right, box.bottom}, {box.left, box.bottom}, {box.right, box.top}};
  if (std::ranges::any_of(corners, [&](Point corner) { return shape.contains(corner); })) return true;
  const auto presentation = obj.presentation_data();
  return presentation && presentation->take_by_box && shape.visible_rect().overlaps(box);
}

int level_of(const MaterialObj* obj) {
  return obj->position().level;
}

}  // namespace

void ClickZones::update(const ObjList& objs) {
  zones_.clear();
  for (const auto& obj : objs) {
    auto* const material = dynamic_cast<MaterialObj*>(obj.get());
    if (!material) continue;
    const Rect rect = material->bounding_rect();
    // Without an area there is nothing to hit.
    if (rect.right <= rect.left || rect.bottom <= rect.top) continue;
    // The rectangle, window and plane are frozen here, while visibility, level and shape are read
    // afresh at each search.
    zones_.push_back({rect, material->position().window_index, material->position().plane_index, material});
  }
}

void ClickZones::forget(const Obj& obj) {
  std::erase_if(zones_, [&](const Zone& zone) { return zone.obj == &obj; });
}

std::vector<MaterialObj*> ClickZones::objs_at(const Game& game, Point point) const {
  return objs_around(game, point, config::objs_box_search_size.value());
}

MaterialObj* ClickZones::obj_at(const Game& game, Point point) const {
  // Size 0 turns off the search for near objects, leaving at most one hit per plane.
  const std::vector<MaterialObj*> objs = objs_around(game, point, 0);
  return objs.empty() ? nullptr : objs.front();
}

std::vector<MaterialObj*> ClickZones::objs_around(const Game& game, Point point, float size) const {
  const int window = game.windows().index_at(point);
  if (window < 0) return {};
  const Point in_window = game.windows().at(window)->to_local(point);
  const Rect box = box_around(point, size);

  std::vector<MaterialObj*> objs;
  for (int plane = 0; plane < game.planes().size(); ++plane) {
    // Two systems are in use: the rectangles are compared on the plane, the shapes in the
    // coordinates of the screen.
    const Point on_plane = game.planes().at(plane)->to_plane(in_window);
    MaterialObj* seen = nullptr;
    std::vector<MaterialObj*> found;
    for (MaterialObj* const obj : visible_objs_in(window, plane, box_around(on_plane, size))) {
      if (obj->shape()->contains(point)) {
        // Among equal levels the first in the order of visible_objs_in stays. Whatever else
        // contains the point is hidden by it and isn't kept.
        if (!seen || level_of(obj) > level_of(seen)) seen = obj;
      } else if (size > 0 && is_near(*obj, box)) {
        found.push_back(obj);
      }
    }
    if (seen) {
      // For example, with level 3 seen and levels 2, 3 and 5 near, the 2 is dropped and the result
      // is 5, the near 3, then the seen 3.
      std::erase_if(found, [&](const MaterialObj* obj) { return level_of(obj) < level_of(seen); });
      found.insert(found.begin(), seen);
    }
    std::ranges::stable_sort(found, {}, level_of);
    objs.insert(objs.end(), found.rbegin(), found.rend());
    // What is seen covers the planes behind it. Objects that are merely near don't, so the search
    // goes on past them.
    if (seen) break;
  }
  return objs;
}

std::vector<MaterialObj*> ClickZones::visible_objs_in(int window, int plane, const Rect& box) const {
  std::vector<const Zone*> zones;
  for (const Zone& zone : zones_) {
    if (zone.window_index == window && zone.plane_index == plane && zone.rect.overlaps(box) &&
        zone.obj->position().visible) {
      zones.push_back(&zone);
    }
  }
  // Tops are cut to whole numbers, so 10.2 and 10.9 count as one row, ordered from left to right.
  std::ranges::stable_sort(
      zones, {}, [](const Zone* zone) { return std::pair(std::trunc(zone->rect.top), zone->rect.left); });
  std::vector<MaterialObj*> objs;
  for (const Zone* zone : zones) objs.push_back(zone->obj);
  return objs;
}

}  // namespace zarno::game::logic
