#pragma once

#include <memory>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs/obj.h"

namespace zarno::game::logic {

class MaterialObj;

// Finds the objects under a point of the screen. It knows them as they stood at its last update.
class ClickZones {
 public:
  ClickZones();
  ~ClickZones();

  void update(const ObjList& objs);
  void clear();
  void forget(const Obj& obj);

  // The objects in a small box around the point, the nearest to the eye first.
  std::vector<std::shared_ptr<MaterialObj>> objs_at(const Game& game, math::Point2<float> point) const;
  // The one that is seen exactly there; null for none.
  std::shared_ptr<MaterialObj> obj_at(const Game& game, math::Point2<float> point) const;

 private:
  struct Index;
  std::unique_ptr<Index> index_;
};

}  // namespace zarno::game::logic
