#pragma once

#include "logic/objs/material_obj.h"

namespace zarno::game::logic {

// An object that always shows the same picture.
class StaticObj : public MaterialObj {
 public:
  StaticObj() = default;
  explicit StaticObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder = {})
      : MaterialObj(std::move(placement), std::move(holder)) {}

  std::string presentation_curr_name() const override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;
};

}  // namespace zarno::game::logic
