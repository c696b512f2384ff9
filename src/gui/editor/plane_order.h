#pragma once

#include <string>
#include <vector>

#include "gui/editor/edited_marking.h"

namespace zarno::game::gui {

// How the things of one plane lie over each other: the places, and the states of the dynamic objects.
class PlaneOrder {
 public:
  using Presentations = std::vector<std::string>;

  // All must live longer; the marking keeps its places meanwhile.
  PlaneOrder(EditedMarking& marking, const logic::ObjsDataReader& objs_data, int plane);

  // A new thing there would lie in front of everything.
  int front_level() const;
  // Over the next thing that covers it, or under the next one that it covers; the others keep their order.
  // The pictures are those that can be seen at the position, which is one of the marking's.
  void raise(logic::PlacePosition& position, const Presentations& pictures);
  void lower(logic::PlacePosition& position, const Presentations& pictures);

 private:
  struct Thing {
    logic::PlacePosition* position;
    Presentations pictures;
  };

  math::Rect2<float> rect_of(const std::string& presentation, const logic::PlacePosition& position) const;
  // The levels of all that touches it.
  std::vector<int> levels_around(const logic::PlacePosition& position, const Presentations& pictures) const;
  // Moves everything from this level on, so that there is nothing at it.
  void make_room(int level);

  const logic::ObjsDataReader& objs_data_;
  std::vector<Thing> things_;
};

}  // namespace zarno::game::gui
