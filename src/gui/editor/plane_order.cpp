/*
 * Reorders overlapping things on one plane by changing their levels in the marking itself. The
 * constructor gathers pointers to the positions on that plane; raise() and lower() look for the
 * nearest level among the things that touch the given one, free a level next to it and move the
 * thing there. The pointers hold only while the marking's lists keep their elements in place.
 */
#include "gui/editor/plane_order.h"

#include <algorithm>

#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::gui {

using logic::PlacePosition;

PlaneOrder::PlaneOrder(EditedMarking& marking, const logic::ObjsDataReader& objs_data, int plane)
    : objs_data_(objs_data) {
  const auto add = [&](PlacePosition& position, const Presentations& pictures) {
    if (position.plane_index == plane) things_.push_back({&position, pictures});
  };
  for (logic::DynObjInfo& info : marking.dyn_objs) {
    for (logic::DynObjState& state : info.states) add(state.position, {state.presentation});
  }
  for (const PlacePtr& place : marking.places) {
    const auto obj = objs_data.data().obj_data(place->obj_name);
    // A place whose object is unknown has no pictures: it overlaps nothing, yet its level still
    // counts and is shifted with the rest.
    for (PlacePosition& position : place->positions)
      add(position, obj ? obj->presentation_names() : Presentations());
  }
}

// Levels 0 and 3 give 4; an empty plane gives 0.
int PlaneOrder::front_level() const {
  int level = 0;
  for (const Thing& thing : things_) level = std::max(level, thing.position->level + 1);
  return level;
}

// From level 2, with touching things at 4 and 7, it goes to 5, and the thing at 7 moves to 8. With
// nothing higher that touches it, nothing changes.
void PlaneOrder::raise(PlacePosition& position, const Presentations& pictures) {
  std::vector<int> levels = levels_around(position, pictures);
  std::erase_if(levels, [&](int level) { return level <= position.level; });
  if (levels.empty()) return;
  const int next = std::ranges::min(levels);
  make_room(next + 1);
  position.level = next + 1;
}

void PlaneOrder::lower(PlacePosition& position, const Presentations& pictures) {
  std::vector<int> levels = levels_around(position, pictures);
  std::erase_if(levels, [&](int level) { return level >= position.level; });
  if (levels.empty()) return;
  const int next = std::ranges::max(levels);
  // From level 7, with a touching thing at 4, this moves that thing to 5 and the position itself
  // to 8. Its own level must therefore be set afterwards.
  make_room(next);
  position.level = next;
}

math::Rect2<float> PlaneOrder::rect_of(const std::string& presentation, const PlacePosition& position) const {
  const logic::ImageParams image = objs_data_.image_params(presentation);
  logic::PlaceQuad quad = position.image;
  quad.set_dimensions(image.size, image.pivot);
  // Shifts the quad so that its mapped pivot falls on the position: a pivot mapped to (10, 5) for
  // a position of (100, 50) gives the origin (90, 45).
  const math::Vector2<float> origin =
      position.position - quad.map_point(image.pivot, image.size.width, image.size.height);
  const auto [left, top, right, bottom] = quad.box();
  return {left + origin.x, top + origin.y, right + origin.x, bottom + origin.y};
}

std::vector<int> PlaneOrder::levels_around(const PlacePosition& position,
                                           const Presentations& pictures) const {
  const auto rects_of = [&](const PlacePosition& position, const Presentations& pictures) {
    std::vector<math::Rect2<float>> rects;
    for (const std::string& picture : pictures) rects.push_back(rect_of(picture, position));
    return rects;
  };
  const std::vector<math::Rect2<float>> own = rects_of(position, pictures);
  std::vector<int> levels;
  for (const Thing& thing : things_) {
    const auto covers = [&](const math::Rect2<float>& rect) {
      return std::ranges::any_of(own, [&](const auto& other) { return rect.overlaps(other); });
    };
    if (std::ranges::any_of(rects_of(*thing.position, thing.pictures), covers))
      levels.push_back(thing.position->level);
  }
  return levels;
}

// All from this level on move by one, so their order among themselves stays.
void PlaneOrder::make_room(int level) {
  for (const Thing& thing : things_) {
    if (thing.position->level >= level) ++thing.position->level;
  }
}

}  // namespace zarno::game::gui
