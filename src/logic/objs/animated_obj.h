#pragma once

#include <cstdint>
#include <vector>

#include "logic/objs/material_obj.h"
#include "logic/objs_data/obj_data.h"

namespace zarno::game::logic {

// An object that plays an animation when it is clicked and then stands in its next state. Each state can
// leave one new object behind: a nut that falls from the tree.
class AnimatedObj : public MaterialObj {
 public:
  AnimatedObj() = default;
  AnimatedObj(ObjPlacement placement, std::weak_ptr<DynamicObj> holder, const AnimatedObjData& data);

  // Empty while the animation plays, which the play field shows in its place.
  std::string presentation_curr_name() const override { return presentation_; }

  bool on_click() override;
  void on_update(float dt) override;
  void update_shape() override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  struct Spawned {
    std::weak_ptr<Obj> obj;
    std::int32_t count = 0;

    void save(io::OStream& out) const;
    void load(io::IStream& in);
  };

  const AnimatedObjData::State& state() const { return states_.list[states_.current]; }
  bool is_clickable() const;
  void leave_obj_behind();

  std::string presentation_;
  AnimatedObjData::States states_;
  std::vector<Spawned> spawned_;  // one for each state
  bool animating_ = false;
  float animation_end_ = 0;  // by the game's play time
  AnimatedObjData::State::Limitation limitation_{};
};

}  // namespace zarno::game::logic
