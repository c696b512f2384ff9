#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "logic/level_files/level_marking.h"

namespace zarno::game::gui {

using PlacePtr = std::shared_ptr<logic::Place>;

// The designer's copy of a level's marking: its places, and the dynamic objects that lie among them. He can
// go back to what it was before each change. A step back or forth makes all places anew.
class EditedMarking {
 public:
  // The way back ends where another level begins.
  void read(const logic::LevelMarking& marking);
  void write(logic::LevelMarking& marking) const;
  // Whether it was read from this level.
  bool is_of(const logic::LevelMarking& marking) const { return level_ == marking.fname(); }

  // Called before each change.
  void save_state();
  // False when there is nothing to go to.
  bool undo();
  bool redo();

  std::vector<PlacePtr> places;
  std::vector<logic::DynObjInfo> dyn_objs;

 private:
  void keep_present();
  std::string snapshot() const;
  void restore(const std::string& state);

  std::string level_;
  std::deque<std::string> states_;  // the oldest first
  std::size_t present_ = 0;  // the one that stands for what there is now; it is written when that is left
};

}  // namespace zarno::game::gui
