#pragma once

#include <array>
#include <functional>

#include "gui/editor/edited_marking.h"
#include "logic/game/game.h"

namespace zarno::game::gui {

// What the designer holds with the mouse, told where the pointer has moved.
using Drag = std::function<void(math::Point2<float> pointer)>;

// Where the corners of the position's picture are on the screen.
std::array<math::Point2<float>, 4> corners_on_screen(const logic::Game& game,
                                                     const logic::PlacePosition& position);
math::Point2<float> middle(math::Point2<float> a, math::Point2<float> b);

// Each begins where the pointer is now and changes the place as it then is.
//
// The place follows the pointer.
Drag drag_place(const logic::Game& game, PlacePtr place, math::Point2<float> pointer);
// The corner moves along one of its two sides, that in whose direction the pointer sets out; the corner at
// the other end moves against it.
Drag drag_corner(const logic::Game& game, PlacePtr place, int corner, math::Point2<float> pointer);
// The side that begins at the corner of this number moves along itself.
Drag drag_side(const logic::Game& game, PlacePtr place, int side, math::Point2<float> pointer);
Drag drag_shadow(PlacePtr place, math::Point2<float> pointer);

}  // namespace zarno::game::gui
