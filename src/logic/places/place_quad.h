#pragma once

#include <array>
#include <cstdint>

#include "lib/io/object.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {

// How a picture lies in the scene: its colours, its turn and size, and the four corners that it is drawn
// into, in perspective if they are no rectangle. Corners are counted from the object's point, clockwise from
// the top left one; they frame the picture as it is when turned.
struct PlaceQuad {
  // A line along one side. Opposite sides point the same way: 0 (top) and 2 to the right, 1 (right) and 3 up.
  struct EdgeLine {
    math::Point2<float> start;
    math::Vector2<float> direction;  // 1 long
  };

  // 0 leaves the picture as it is. 1 more of alpha makes it twice as dense, -1 invisible.
  float brightness = 0;
  float contrast = 0;
  float saturation = 0;
  float hue = 0;
  float alpha = 0;
  std::array<float, 3> reserved{};
  bool tint = false;  // everything in shades of one colour
  std::array<std::int32_t, 3> tint_color{};

  bool mirror_x = false;
  bool mirror_y = false;
  float angle = 0;  // radians
  float scale = 1;
  std::array<math::Point2<float>, 4> corners{{{-64, -64}, {64, -64}, {64, 64}, {-64, 64}}};
  // Of the picture that the corners were made for, and what of it lies on the object's point, in parts of it.
  math::Dimensions2<float> size{128, 128};
  math::Point2<float> pivot{0.5f, 0.5f};

  friend bool operator==(const PlaceQuad&, const PlaceQuad&) = default;

  // Fits the corners to another picture.
  void set_dimensions(math::Dimensions2<float> new_size, math::Point2<float> new_pivot);
  // False, and nothing changes, when the corners would fold over or come too close.
  bool set_angle(float radians);
  bool set_scale(float new_scale);

  // Around the corners.
  math::Rect2<float> box() const;
  // Where a point of the picture is drawn. The point is given in parts of the picture's size.
  math::Point2<float> map_point(math::Point2<float> point, float width, float height) const;

  EdgeLine edge_line(int edge) const;
  // Through a point of the scene, in the perspective of two opposite sides: 0 for top and bottom, 1 for right
  // and left. It points away from where their lines meet.
  EdgeLine line_through(int pair, math::Point2<float> point) const;
  // Moves both ends of a side along it; or its end forward and its start back. They stop 1 before they would
  // meet each other or the line of the opposite side.
  void shift_edge(int edge, float distance);
  void skew_edge(int edge, float distance);

  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

// The side that joins two neighbouring corners.
int edge_between_corners(int a, int b);

}  // namespace zarno::game::logic
