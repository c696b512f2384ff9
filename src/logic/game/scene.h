#pragma once

#include "lib/math/geometry.h"

namespace zarno::game::logic {

class Game;
struct Place;
struct PlacePosition;

// Where something is on the screen, as the view stands now. A position that lies on no plane or in no window
// gives its own point.
math::Point2<float> scene_point(const Game& game, const PlacePosition& position);

// The other way: what of the position's plane is seen at a point of the screen.
math::Point2<float> plane_point(const Game& game, const PlacePosition& position, math::Point2<float> point);

// Where the place is while the dynamic object that it belongs to is as it is now.
const PlacePosition& current_place_position(const Place& place, const Game& game);
PlacePosition& current_place_position(Place& place, const Game& game);

}  // namespace zarno::game::logic
