#pragma once

#include <vector>

#include "logic/objs/material_obj.h"
#include "logic/objs_data/obj_data.h"

namespace zarno::game::logic {

// An object that lacks parts. The player finds them as items and gives them to it one by one, in their order;
// with each its picture changes.
class CompoundObj : public MaterialObj {
 public:
  CompoundObj() = default;
  CompoundObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder, const CompoundObjData& data);

  std::string presentation_curr_name() const override { return presentation_; }

  bool on_click() override;
  void on_update(float dt) override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  std::string presentation_;
  std::vector<CompoundObjData::Part> missing_parts_;
};

}  // namespace zarno::game::logic
