#pragma once

#include <string>
#include <vector>

#include "logic/level_files/dyn_obj_info.h"
#include "logic/objs/material_obj.h"
#include "logic/places/interpolators_manager.h"

namespace zarno::game::logic {

// An object with states, such as a drawer, a door or a close-up. Each click moves it on to the next one, at
// once or with a movement; other objects can stand in it. A locked one must be opened first: with a key from
// the inventory, or by winning a mini game.
//
// Levels with two windows hold it twice, with the same id.
class DynamicObj : public MaterialObj {
 public:
  DynamicObj() = default;
  explicit DynamicObj(DynObjInfo info);

  const std::string& id() const { return info_.id; }
  const std::vector<DynObjState>& states() const { return info_.states; }
  int state_index() const { return state_index_; }
  const DynObjState& state() const { return info_.states[state_index_]; }
  // The last state is final, unless they go round.
  bool at_final_state() const;

  // Whether it can be clicked. To enable one that is just moving or being opened does nothing: it looks after
  // itself.
  bool is_enabled() const { return enabled_; }
  void set_enabled(bool enabled);

  // As a click does: with the movement, if the state has one.
  void change_state();
  // At once.
  void next_state();

  // Where its states lie among the things of their planes is taken from here.
  void take_levels(const std::vector<DynObjState>& states);

  std::string presentation_curr_name() const override { return state().presentation; }
  std::vector<PlacePosition> positions() const override;

  bool on_click() override;
  void on_update(float dt) override;

  void save(io::OStream& out) const override;
  // Fails when it has no state, or not the one that it should be in.
  void load(io::IStream& in) override;

 private:
  static constexpr std::int32_t moving_motion = 2;  // in saved games; 0 is at rest

  int num_states() const { return static_cast<int>(info_.states.size()); }
  int next_index() const { return (state_index_ + 1) % num_states(); }
  std::weak_ptr<DynamicObj> weak();

  void unlock();
  void on_unlocked();
  void move(float dt);

  DynObjInfo info_;
  std::int32_t state_index_ = 0;
  bool enabled_ = true;
  bool moving_ = false;
  InterpolatorsManager interpolators_;
  bool unlock_pending_ = false;  // the play field shows how it is opened
  bool open_requested_ = false;  // the next update moves it on
};

}  // namespace zarno::game::logic
