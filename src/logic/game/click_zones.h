#pragma once

#include <cstdint>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs/obj.h"

namespace zarno::game::logic {

class MaterialObj;

// Finds the objects under a point of the screen. It knows them as they stood at its last update.
class ClickZones {
 public:
  void update(const ObjList& objs);
  void clear() { zones_.clear(); }
  void forget(const Obj& obj);

  // The objects in a small box around the point, the nearest to the eye first; none that lies behind what is
  // seen at the point itself.
  std::vector<MaterialObj*> objs_at(const Game& game, math::Point2<float> point) const;
  // The one that is seen exactly there; null for none.
  MaterialObj* obj_at(const Game& game, math::Point2<float> point) const;

 private:
  struct Zone {
    math::Rect2<float> rect;  // on the object's plane
    std::int32_t window_index;
    std::int32_t plane_index;
    MaterialObj* obj;
  };

  std::vector<MaterialObj*> objs_around(const Game& game, math::Point2<float> point, float size) const;
  // Of one plane, from top to bottom.
  std::vector<MaterialObj*> visible_objs_in(int window, int plane, const math::Rect2<float>& box) const;

  std::vector<Zone> zones_;
};

}  // namespace zarno::game::logic
