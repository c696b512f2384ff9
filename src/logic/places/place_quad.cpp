/*
 * Changes the four corners of a picture in two ways. A new size, angle or scale goes through
 * rescale, which describes the new outline as a box on the plane of the old quad and projects it
 * through the old corners, so the perspective stays. Moving a side goes through move_edge, which
 * slides two corners along their line and stops them in time. rescale reads the quad's old size,
 * angle and pivot, so the setters store their new values only after it has run.
 */
#include "logic/places/place_quad.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "lib/io/ostream.h"
#include "lib/log.h"
#include "logic/places/checked_reading.h"
#include "logic/places/perspective.h"

namespace zarno::game::logic {
namespace {

using Corners = std::array<math::Point2<float>, 4>;
using Fraction = math::Point2<double>;

// The box around a picture that is turned about its middle.
class TurnedBox {
 public:
  TurnedBox(math::Dimensions2<float> picture, float angle)
      : picture_(picture), cos_(std::cos(angle)), sin_(std::sin(angle)) {}

  // A picture of 100 by 50 after a quarter turn has a box of about 50 by 100.
  double width() const { return std::abs(picture_.width * cos_) + std::abs(picture_.height * sin_); }
  double height() const { return std::abs(picture_.width * sin_) + std::abs(picture_.height * cos_); }

  // From a point in parts of the picture to the same point in parts of the box.
  Fraction fraction_of(math::Point2<float> point) const {
    // Turns in units of the picture, not in parts of it, since parts of unequal sides would
    // distort the angle. At a quarter turn the middle of the right side, (1, 0.5), comes to the
    // middle of the top, (0.5, 0).
    const double x = (point.x - 0.5) * picture_.width;
    const double y = (point.y - 0.5) * picture_.height;
    return {(x * cos_ + y * sin_) / width() + 0.5, (y * cos_ - x * sin_) / height() + 0.5};
  }

 private:
  math::Dimensions2<float> picture_;
  double cos_;
  double sin_;
};

// How far something reaches from a point, in widths and heights of the quad.
struct Reach {
  double left, right, top, bottom;

  bool covers(const Reach& other) const {
    return left >= other.left && right >= other.right && top >= other.top && bottom >= other.bottom;
  }
};

// The quad grows on its plane until it covers what is wanted, three times as large with each step. It can't
// when one of its sides would reach behind the eye.
bool can_reach(const Perspective& quad, Fraction pivot, const Reach& wanted) {
  // The margin runs through 0, 1, 4, 13, so the quad is 1, 3, 9, 27 wide, and the loop ends at the
  // first that covers the wanted reach.
  double margin = 0;
  for (double step = 1;; step *= 3) {
    const Reach reach{pivot.x + margin, 1 - pivot.x + margin, pivot.y + margin, 1 - pivot.y + margin};
    if (reach.covers(wanted)) return true;
    const double size = 1 + 2 * margin;
    // Tests the present four sides, each made longer by its own length at both ends. These points
    // lie on the outline of the next step, but its corners are not among them.
    for (const double side : {-margin, 1 + margin}) {
      for (const double beyond : {-margin - size, 1 + margin + size}) {
        if (!quad.is_in_front({side, beyond}) || !quad.is_in_front({beyond, side})) return false;
      }
    }
    margin += step;
  }
}

bool has_long_sides(const Corners& corners) {
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const auto side = corners[(i + 1) % corners.size()] - corners[i];
    // Compares squares, which saves the root. The negated form also turns down corners that are
    // not a number.
    if (!(side.x * side.x + side.y * side.y >= 1)) return false;
  }
  return true;
}

// Makes the quad `factor` times as large, with the target lying where the pivot was. False, and nothing
// changes, when that can't be seen.
bool rescale(PlaceQuad& quad, math::Vector2<double> factor, Fraction target) {
  const Perspective perspective(quad.corners);
  const Fraction pivot = TurnedBox(quad.size, quad.angle).fraction_of(quad.pivot);
  // The box is `factor` wide in all, and the target only decides how that is shared out. A factor
  // of 2 with target and pivot at 0.5 reaches 1 to each side, from -0.5 to 1.5.
  const Reach wanted{factor.x * target.x, factor.x * (1 - target.x), factor.y * target.y,
                     factor.y * (1 - target.y)};
  if (!can_reach(perspective, pivot, wanted)) return false;

  const double left = pivot.x - wanted.left, right = pivot.x + wanted.right;
  const double top = pivot.y - wanted.top, bottom = pivot.y + wanted.bottom;
  const Fraction box[] = {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
  // Collected apart, so that a failure at a later corner leaves the quad untouched.
  Corners corners;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    // can_reach has not tested the corners of this box, so each is tested before it is projected.
    if (!perspective.is_in_front(box[i])) return false;
    corners[i] = perspective(box[i]);
  }
  if (!has_long_sides(corners)) return false;
  quad.corners = corners;
  return true;
}

struct EdgeEnds {
  int start, end;
};
// Indices into the corners. Sides 1 and 2 run against the clockwise order, which gives opposite
// sides the same direction.
constexpr EdgeEnds edges[] = {{0, 1}, {2, 1}, {3, 2}, {3, 0}};

float dot(math::Vector2<float> a, math::Vector2<float> b) {
  return a.x * b.x + a.y * b.y;
}
float cross(math::Vector2<float> a, math::Vector2<float> b) {
  return a.x * b.y - a.y * b.x;
}
float length(math::Vector2<float> vector) {
  return std::hypot(vector.x, vector.y);
}

// Along the first line, from its start; nothing when the lines are parallel.
std::optional<float> distance_to_crossing(const PlaceQuad::EdgeLine& line, const PlaceQuad::EdgeLine& other) {
  // For directions of length 1 this is the sine of the angle between the lines. A side without
  // length has a zero direction and counts as parallel, too. The distance found is negative when
  // the lines meet behind the start.
  const float divergence = cross(line.direction, other.direction);
  if (std::abs(divergence) < 1e-6f) return std::nullopt;
  return cross(other.start - line.start, other.direction) / divergence;
}

// One end of a side that is being moved along it.
struct MovingEnd {
  float move;
  float distance;  // to where the side's line meets that of the opposite side

  // Stops 1 before it gets there. Whether it had to.
  bool stop_in_time() {
    // An end that moves away, or that keeps at least 1 of distance, is left alone. With a distance
    // of 10 a move of 12 becomes 9; with -10 and -12 it becomes -9. An end already nearer than 1
    // is pushed back until it is 1 away.
    if (move * distance <= 0 || std::abs(distance) - 1 >= std::abs(move)) return false;
    move = std::copysign(1.0f, distance) * (std::abs(distance) - 1);
    return true;
  }
  // Keeps 1 more away, behind an end that has stopped.
  void stay_behind() {
    const float sign = std::copysign(1.0f, distance);
    // Too near to wait behind the other end, so it retreats to 2 from the crossing: at a distance
    // of 0.5 the move is -1.5. Otherwise the distance is cut by 1, and the next stop_in_time,
    // which keeps 1 itself, leaves 2.
    if (std::abs(distance) < 1) {
      move = sign * (std::abs(distance) - 2);
    } else {
      distance -= sign;
    }
  }
};

void move_edge(PlaceQuad& quad, int edge, float start_distance, float end_distance) {
  math::Point2<float>& start = quad.corners[edges[edge].start];
  math::Point2<float>& end = quad.corners[edges[edge].end];
  // Both lines are copies taken before a corner moves; `start` and `end` refer to the quad itself.
  const PlaceQuad::EdgeLine line = quad.edge_line(edge);
  const PlaceQuad::EdgeLine opposite = quad.edge_line((edge + 2) % 4);

  const float growth = end_distance - start_distance;
  const float old_length = length(end - start);
  // Scales both moves so that the side ends up 1 long. A side of 10 whose ends each come in by 6
  // would shrink by 12; both moves are taken times 0.75, and 4.5 from each end leaves 1. The test
  // of `growth` keeps a plain shift from dividing by zero.
  if (std::abs(growth) > 1e-6f && old_length + growth < 1) {
    const float allowed = (1 - old_length) / growth;
    start_distance *= allowed;
    end_distance *= allowed;
  }

  if (const auto from_start = distance_to_crossing(line, opposite)) {
    MovingEnd start_end{start_distance, *from_start};
    // Measured to the same crossing: if it lies 100 ahead of the start of a side 30 long, it is 70
    // ahead of the end.
    MovingEnd end_end{end_distance, *from_start - dot(end - start, line.direction)};
    const bool end_is_nearer = std::abs(end_end.distance) < std::abs(start_end.distance);
    MovingEnd& first = end_is_nearer ? end_end : start_end;
    MovingEnd& second = end_is_nearer ? start_end : end_end;
    // The nearer end is settled first, because the other one needs extra room only if that one had
    // to stop. Otherwise both could halt at the same spot.
    if (first.stop_in_time()) second.stay_behind();
    second.stop_in_time();
    start_distance = start_end.move;
    end_distance = end_end.move;
  }
  start = start + line.direction * start_distance;
  end = end + line.direction * end_distance;
}

}  // namespace

void PlaceQuad::set_dimensions(math::Dimensions2<float> new_size, math::Point2<float> new_pivot) {
  if (new_size == size && new_pivot == pivot) return;
  // A picture that is missing has no size.
  if (!(new_size.width > 0 && new_size.height > 0)) return;
  const math::Vector2<double> factor{new_size.width / size.width, new_size.height / size.height};
  // If the new size can't be seen in this perspective, only the pivot is moved, and if that fails
  // as well the corners stay. Size and pivot are stored in each case, so the next change is
  // measured from them.
  if (!rescale(*this, factor, TurnedBox(new_size, angle).fraction_of(new_pivot))) {
    rescale(*this, {1, 1}, TurnedBox(size, angle).fraction_of(new_pivot));
  }
  size = new_size;
  pivot = new_pivot;
}

bool PlaceQuad::set_angle(float radians) {
  if (radians == angle) return true;
  const TurnedBox before(size, angle), after(size, radians);
  // Compares the boxes, not the pictures: 100 by 50 turned from 0 by a quarter gives about 0.5
  // across and 2 down.
  const math::Vector2<double> factor{after.width() / before.width(), after.height() / before.height()};
  if (!rescale(*this, factor, before.fraction_of(pivot))) return false;
  angle = radians;
  return true;
}

bool PlaceQuad::set_scale(float new_scale) {
  if (new_scale == scale) return true;
  info_channel().record() << "set_scale(" << new_scale << ")";
  // The corners already contain the old scale, so going from 2 to 3 enlarges them by 1.5.
  const double factor = new_scale / scale;
  if (!rescale(*this, {factor, factor}, TurnedBox(size, angle).fraction_of(pivot))) return false;
  scale = new_scale;
  return true;
}

math::Rect2<float> PlaceQuad::box() const {
  const auto [left, right] = std::ranges::minmax(corners, {}, &math::Point2<float>::x);
  const auto [top, bottom] = std::ranges::minmax(corners, {}, &math::Point2<float>::y);
  return {left.x, top.y, right.x, bottom.y};
}

math::Point2<float> PlaceQuad::map_point(math::Point2<float> point, float width, float height) const {
  // Only the proportion of width to height matters here: 200 by 100 gives the same point as 100 by
  // 50.
  return Perspective(corners)(TurnedBox({width, height}, angle).fraction_of(point));
}

PlaceQuad::EdgeLine PlaceQuad::edge_line(int edge) const {
  const math::Point2<float> start = corners[edges[edge].start];
  const math::Vector2<float> side = corners[edges[edge].end] - start;
  const float side_length = length(side);
  // A side without length keeps its zero direction, which avoids a division by zero.
  return {start, side_length > 0 ? side * (1 / side_length) : side};
}

PlaceQuad::EdgeLine PlaceQuad::line_through(int pair, math::Point2<float> point) const {
  const EdgeLine line = edge_line(pair), opposite = edge_line(pair + 2);
  const auto meeting = distance_to_crossing(line, opposite);
  if (!meeting) return {point, line.direction};
  const math::Vector2<float> way = point - (line.start + line.direction * *meeting);
  const float distance = length(way);
  // At the meeting point itself no direction leads away, so that of the first side is used.
  return {point, distance > 0 ? way * (1 / distance) : line.direction};
}

void PlaceQuad::shift_edge(int edge, float distance) {
  move_edge(*this, edge, distance, distance);
}

void PlaceQuad::skew_edge(int edge, float distance) {
  // The side grows by twice the distance; a negative one shortens it.
  move_edge(*this, edge, -distance, distance);
}

void PlaceQuad::save(io::OStream& out) const {
  out.write_u8(6) << brightness << contrast << saturation << hue << alpha << angle << scale << tint;
  for (const std::int32_t channel : tint_color) out << channel;
  for (const auto& corner : corners) out << corner;
  out << size << pivot << mirror_x << mirror_y;
  for (const float value : reserved) out << value;
}

void PlaceQuad::load(io::IStream& in) {
  *this = {};
  const int version = read_version(in, 6);
  read_numbers(in, brightness, contrast, saturation, hue, alpha, angle, scale);
  in >> tint;
  for (std::int32_t& channel : tint_color) in >> channel;
  for (auto& corner : corners) read_number(in, corner);
  // Older data has no size, so its corners count as made for the default 128 by 128 with the pivot
  // in the middle.
  if (version >= 4) read_numbers(in, size.width, size.height, pivot);
  if (version >= 5) in >> mirror_x >> mirror_y;
  if (version >= 6) {
    for (float& value : reserved) read_number(in, value);
  }
}

int edge_between_corners(int a, int b) {
  const auto [low, high] = std::minmax(a, b);
  // A side has the lower number of its two corners, except that 3 and 0 are joined by side 3. The
  // corners must be neighbours: 0 and 2 would give 0.
  return low == 0 && high == 3 ? 3 : low;
}

}  // namespace zarno::game::logic
