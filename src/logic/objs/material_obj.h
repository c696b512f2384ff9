#pragma once

#include <memory>
#include <string>
#include <vector>

#include "lib/math/geometry.h"
#include "logic/objs/cursor_kind.h"
#include "logic/objs/obj.h"
#include "logic/objs/shape.h"
#include "logic/places/obj_placement.h"

namespace zarno::game::logic {

class DynamicObj;
class ObjData;
struct PresentationData;

// An object with a picture. It stands on a plane, or in a dynamic object such as a drawer and moves with it.
// If its picture has a light source, clicks light it and put it out.
class MaterialObj : public Obj {
 public:
  const std::string& name() const { return placement_.obj_name; }
  const ObjPlacement& placement() const { return placement_; }
  const PlacePosition& position() const { return position_; }
  bool is_lit() const { return lit_; }
  // What it stands in; expired when it stands free.
  const std::weak_ptr<DynamicObj>& holder() const { return holder_; }

  // The picture to draw now; empty for none.
  virtual std::string presentation_curr_name() const = 0;
  // Every position that it can take, for those who prepare its pictures.
  virtual std::vector<PlacePosition> positions() const;

  // Null when the catalogue doesn't know them.
  std::shared_ptr<const ObjData> obj_data() const;
  std::shared_ptr<const PresentationData> presentation_data() const;
  // Whether it goes to the inventory.
  bool is_item() const;

  // Null when the play field gave it none.
  const std::shared_ptr<Shape>& shape() const { return shape_; }
  // On its plane. Empty without a shape, or when its window or plane doesn't exist.
  math::Rect2<float> bounding_rect() const;

  bool on_click() override;
  void on_update(float dt) override;
  void update_shape() override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  MaterialObj() = default;
  explicit MaterialObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder = {});

  void set_position(const PlacePosition& position) { position_ = position; }
  // Whether a click now would go to this object, which then chooses the cursor.
  bool is_under_mouse() const;

 private:
  bool has_positions_in_states() const {
    return !placement_.dyn_obj_id.empty() && !placement_.positions.empty();
  }
  CursorKind light_cursor() const;

  ObjPlacement placement_;
  PlacePosition position_;
  bool lit_ = false;
  std::weak_ptr<DynamicObj> holder_;
  std::shared_ptr<Shape> shape_;
};

}  // namespace zarno::game::logic
