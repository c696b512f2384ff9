/*
 * Converts points between a position's own plane and the screen, and finds which position of a
 * place holds now. Going out, the plane is applied first and the window second.
 */
#include "logic/game/scene.h"

#include <utility>

#include "logic/game/game.h"
#include "logic/objs/dynamic_obj.h"

namespace zarno::game::logic {

math::Point2<float> scene_point(const Game& game, const PlacePosition& position) {
  const Plane* const plane = game.planes().at(position.plane_index);
  const LevelWindow* const window = game.windows().at(position.window_index);
  return plane && window ? window->to_level(plane->to_level(position.position)) : position.position;
}

math::Point2<float> plane_point(const Game& game, const PlacePosition& position, math::Point2<float> point) {
  const Plane* const plane = game.planes().at(position.plane_index);
  const LevelWindow* const window = game.windows().at(position.window_index);
  // The steps of `scene_point` undone in reverse order: first the window, then the plane.
  return plane && window ? plane->to_plane(window->to_local(point)) : point;
}

const PlacePosition& current_place_position(const Place& place, const Game& game) {
  // A place that belongs to no dynamic object, or to one that isn't in the level, uses state 0.
  const auto obj = place.dyn_obj_id.empty() ? nullptr : game.dyn_obj_by_id(place.dyn_obj_id);
  return position_in_state(place.positions, obj ? obj->state_index() : 0);
}

PlacePosition& current_place_position(Place& place, const Game& game) {
  // The cast only gives back the write access that `as_const` took away; the place came in as
  // non-const.
  return const_cast<PlacePosition&>(current_place_position(std::as_const(place), game));
}

}  // namespace zarno::game::logic
