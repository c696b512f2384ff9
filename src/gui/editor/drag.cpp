/*
 * Turns a mouse press into a function that takes each later pointer position and changes the held
 * place at once. The functions share ownership of the place, but those that take the game keep a
 * reference to it, so it must outlive them. They look up the current position anew on each call,
 * while the shadow belongs to the place as a whole.
 */
#include "gui/editor/drag.h"

#include <cmath>
#include <optional>
#include <utility>

#include "logic/game/scene.h"

namespace zarno::game::gui {
namespace {

using Point = math::Point2<float>;
using Vector = math::Vector2<float>;

float dot(Vector a, Vector b) {
  return a.x * b.x + a.y * b.y;
}

Vector direction(Point from, Point to) {
  const Vector way = to - from;
  const float length = std::hypot(way.x, way.y);
  // Two equal points have no direction; the zero vector is returned rather than dividing by zero.
  return length > 0 ? way * (1 / length) : way;
}

// The neighbour on the side along which the pointer has moved; none as long as it hasn't moved far enough.
std::optional<int> find_partner(const logic::PlaceQuad& quad, int corner, Vector moved) {
  constexpr float least_squared = 0.97f;
  const int previous = (corner + 3) % 4, next = (corner + 1) % 4;
  const auto along = [&](int neighbour) {
    // The side has length 1 but the movement keeps its own, so this is the distance moved along
    // the side. A step of one pixel straight along it gives 1 and passes the limit of 0.97; at 45
    // degrees it gives about 0.71, squared 0.5, and doesn't.
    return std::abs(dot(direction(quad.corners[neighbour], quad.corners[corner]), moved));
  };
  const float a = along(previous), b = along(next);
  if (a * a < least_squared && b * b < least_squared) return std::nullopt;
  return a > b ? previous : next;
}

}  // namespace

std::array<Point, 4> corners_on_screen(const logic::Game& game, const logic::PlacePosition& position) {
  const logic::PlaceQuad& quad = position.image;
  // The corners are relative to the picture's origin. If the pivot maps to (50, 20) and lies at
  // (200, 100) in the scene, the origin is (150, 80), which is then added to each corner.
  const Vector origin =
      logic::scene_point(game, position) - quad.map_point(quad.pivot, quad.size.width, quad.size.height);
  std::array<Point, 4> corners = quad.corners;
  for (Point& corner : corners) corner = corner + origin;
  return corners;
}

Point middle(Point a, Point b) {
  return {(a.x + b.x) / 2, (a.y + b.y) / 2};
}

Drag drag_place(const logic::Game& game, PlacePtr place, Point pointer) {
  // The grip keeps the place from jumping to the pointer: held at (110, 105) with the place at
  // (100, 100), it is (10, 5), and a pointer at (150, 105) puts the place at (140, 100).
  const Vector grip = pointer - logic::scene_point(game, logic::current_place_position(*place, game));
  return [&game, place = std::move(place), grip](Point pointer) {
    logic::PlacePosition& position = logic::current_place_position(*place, game);
    position.position = logic::plane_point(game, position, pointer - grip);
  };
}

Drag drag_corner(const logic::Game& game, PlacePtr place, int corner, Point pointer) {
  return [&game, place = std::move(place), corner, last = pointer,
          partner = std::optional<int>()](Point pointer) mutable {
    logic::PlaceQuad& quad = logic::current_place_position(*place, game).image;
    // The last pointer is replaced even when no side is chosen yet, so each step is measured alone
    // and small ones don't add up.
    const Vector moved = pointer - std::exchange(last, pointer);
    // Once found, the partner stays for the whole drag, even if the pointer turns towards the
    // other side.
    if (!partner) partner = find_partner(quad, corner, moved);
    if (!partner) return;
    const Vector along = direction(quad.corners[*partner], quad.corners[corner]);
    quad.skew_edge(logic::edge_between_corners(corner, *partner), dot(along, moved));
  };
}

Drag drag_side(const logic::Game& game, PlacePtr place, int side, Point pointer) {
  return [&game, place = std::move(place), side, last = pointer](Point pointer) mutable {
    logic::PlaceQuad& quad = logic::current_place_position(*place, game).image;
    // Just the part of the movement that runs along the side counts; the part across it is
    // dropped.
    quad.shift_edge(side, dot(quad.edge_line(side).direction, pointer - std::exchange(last, pointer)));
  };
}

Drag drag_shadow(PlacePtr place, Point pointer) {
  const Vector start = place->shadow_offset;
  return [place = std::move(place), start, from = pointer](Point pointer) {
    // Counted from the start of the drag and not from step to step, so rounding doesn't build up.
    place->shadow_offset = start + (pointer - from);
  };
}

}  // namespace zarno::game::gui
