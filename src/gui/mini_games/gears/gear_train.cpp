/*
 * Decides which gears mesh, where a gear may be put, and how turning one gear carries others
 * along. The axes hold plain pointers to gears, and meshing is worked out afresh from the axes'
 * positions and the gears' radii. What is stored, in each gear, is whether a neighbour's teeth
 * have caught its own. A rotation starts in rotate and spreads through propagate and follow, which
 * call each other until no further gear moves. That needs a train without rings, and so accepts
 * refuses an axis where a gear would close one.
 */
#include "gui/mini_games/gears/gear_train.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "lib/math/sign.h"
#include "vantel/sound/sounds.h"

namespace zarno::gears {
namespace {

using math::sign;

constexpr float pi = std::numbers::pi_v<float>;

float direction(Point2<float> from, Point2<float> to) {
  return std::atan2(to.y - from.y, to.x - from.x);
}

// The angle of the same direction between -pi and pi.
float wrapped(float angle) {
  // Infinity or NaN, as from a pitch of 0, becomes 0 and does not spread into the angles.
  if (!std::isfinite(angle)) return 0;
  angle -= std::floor((angle + pi) / (2 * pi)) * (2 * pi);
  return angle < pi ? angle : angle - 2 * pi;
}

// From a direction to the nearest of the marks that stand one pitch apart.
float to_nearest_mark(float mark, float pitch, float to) {
  // With marks at 0.1, 0.6, 1.1 and so on, a direction of 1.0 has its nearest mark at 1.1, and the
  // result is 0.1; a mark on the other side gives a negative one.
  const float nearest = std::round((to - mark) / pitch);
  return wrapped(mark + nearest * pitch - to);
}

// Where the driver's nearest tooth wants the nearest gap of the gear to be, seen from the line between them.
float required_gap_phase(const Gear& gear, const GearType& driver, Point2<float> driver_position,
                         float driver_angle) {
  const float tooth = to_nearest_mark(driver_angle + driver.tooth_middle, driver.pitch,
                                      direction(driver_position, gear.position));
  // Meshing gears turn in opposite directions by the same number of teeth: a tooth 0.1 off on a
  // driver of 20 teeth asks a gear of 10 for a gap at -0.2.
  return wrapped(-tooth * static_cast<float>(driver.teeth) / static_cast<float>(gear.type->teeth));
}

// Where that gap is.
float gap_phase(const Gear& gear, Point2<float> driver_position) {
  return to_nearest_mark(gear.angle + gear.type->gap_middle, gear.type->pitch,
                         direction(gear.position, driver_position));
}

// One step in which the driver's tooth moves past a gear that stands still: do they catch?
void try_to_catch(GearConnection& connection, float gap, GearConnection::Phases required) {
  // Both values count from where the tooth wanted the gap before the step. With the gap at 0.03
  // and a requirement that moves from 0.02 to 0.06 they are 0.01 and 0.04: the tooth has gone
  // past, and the gears catch.
  const float before = gap - required.before, after = required.after - required.before;
  const bool was_approaching = connection.approaching;
  connection.approaching = sign(before) == sign(after);
  if (connection.previous) {
    const auto [previous_before, previous_after] = *connection.previous;
    if (sign(required.before - previous_after) != sign(previous_after - previous_before)) {
      (was_approaching ? connection.connected : connection.approaching) = true;
    }
  }
  connection.previous = required;
  // The tooth has reached the gap, or has passed it in this step.
  const bool has_passed = sign(before) == sign(after) && std::abs(after) >= std::abs(before);
  if ((was_approaching && !connection.approaching) || has_passed) connection.connected = true;
}

}  // namespace

float square_distance(Point2<float> a, Point2<float> b) {
  const auto [x, y] = a - b;
  return x * x + y * y;
}

// A connection is one-way: it belongs to the gear that is carried along and names the one that
// drives it.
GearConnection& Gear::connection_to(const Gear& neighbour) {
  const auto known = std::ranges::find(connections, &neighbour, &GearConnection::neighbour);
  return known != connections.end() ? *known : connections.emplace_back(&neighbour, neighbour.position);
}

GearTrain::GearTrain(const GearsSettings& settings)
    : start_axis(settings.start.point), finish_axis(settings.finish.point), settings_(settings) {
  // The order must be kept, because start_axis and finish_axis are indices into it.
  for (const Point2<float> point : settings.points) axes.push_back({point});
}

int GearTrain::index_of(const Gear& gear) const {
  const auto axis = std::ranges::find(axes, &gear, &Axis::gear);
  return axis == axes.end() ? -1 : static_cast<int>(axis - axes.begin());
}

Axis* GearTrain::axis_of(const Gear& gear) {
  const int index = index_of(gear);
  return index < 0 ? nullptr : &axes[static_cast<std::size_t>(index)];
}

bool GearTrain::is_on_end(const Gear& gear) const {
  const int index = index_of(gear);
  return index >= 0 && (index == start_axis || index == finish_axis);
}

// Which gears mesh

bool GearTrain::mesh(const GearType& a, Point2<float> position_a, const GearType& b,
                     Point2<float> position_b) const {
  // Closer than this a tooth would run into the other gear's body. With base radii of 20 and 30, a
  // tooth height of 5 and outer radii of 26 and 36, distances from 55 to 62 mesh.
  const float least = a.base_radius + b.base_radius + settings_.tooth.height;
  const float most = a.outer_radius + b.outer_radius;
  const float distance = square_distance(position_a, position_b);
  return least * least <= distance && distance <= most * most;
}

bool GearTrain::axes_mesh(int a, int b, Which which) const {
  const Axis& first = axes[static_cast<std::size_t>(a)];
  const Axis& second = axes[static_cast<std::size_t>(b)];
  const auto counts = [which](const Axis& axis) {
    return axis.gear && (which == Which::all || axis.gear->state == GearState::attached);
  };
  return a != b && counts(first) && counts(second) &&
         mesh(*first.gear->type, first.position, *second.gear->type, second.position);
}

std::vector<Gear*> GearTrain::meshing_gears(const Gear& gear, Which which) const {
  std::vector<Gear*> gears;
  const int axis = index_of(gear);
  for (int other = 0; axis >= 0 && other < static_cast<int>(axes.size()); ++other) {
    if (axes_mesh(axis, other, which)) gears.push_back(axes[static_cast<std::size_t>(other)].gear);
  }
  return gears;
}

bool GearTrain::connected(int from, int to, Which which) const {
  std::vector<bool> known(axes.size());
  std::vector<int> open{from};
  // Marked when put on the stack, not when taken off, so no axis enters twice. An axis reaches
  // itself even without a gear.
  known[static_cast<std::size_t>(from)] = true;
  while (!open.empty()) {
    const int axis = open.back();
    open.pop_back();
    if (axis == to) return true;
    for (int next = 0; next < static_cast<int>(axes.size()); ++next) {
      if (known[static_cast<std::size_t>(next)] || !axes_mesh(axis, next, which)) continue;
      known[static_cast<std::size_t>(next)] = true;
      open.push_back(next);
    }
  }
  return false;
}

// Where a gear may be put

int GearTrain::accepting_axis(const Gear& gear, Point2<float> shadow) const {
  for (int i = 0; i < static_cast<int>(axes.size()); ++i) {
    if (accepts(i, gear, shadow)) return i;
  }
  return -1;
}

bool GearTrain::accepts(int index, const Gear& gear, Point2<float> shadow) const {
  const Axis& axis = axes[static_cast<std::size_t>(index)];
  const float near = settings_.attach_distance * settings_.attach_distance;
  if (axis.gear) return false;
  if (square_distance(gear.position, axis.position) > near && square_distance(shadow, axis.position) > near)
    return false;
  // A gear may not cover another axis even when that one is empty; next to another gear it also
  // needs the least distance at which the two can mesh.
  const bool has_room = std::ranges::all_of(axes, [&](const Axis& other) {
    const float room =
        other.gear ? std::max(gear.type->outer_radius,
                              gear.type->base_radius + other.gear->type->base_radius + settings_.tooth.height)
                   : gear.type->outer_radius;
    return &other == &axis || square_distance(axis.position, other.position) >= room * room;
  });
  return has_room && !makes_loop(index, gear);
}

// Two gears that are connected already would both mesh with it, and nothing could turn any more.
bool GearTrain::makes_loop(int index, const Gear& gear) const {
  const Axis& axis = axes[static_cast<std::size_t>(index)];
  std::vector<int> neighbours;
  for (int i = 0; i < static_cast<int>(axes.size()); ++i) {
    const Axis& other = axes[static_cast<std::size_t>(i)];
    if (other.gear && mesh(*gear.type, axis.position, *other.gear->type, other.position))
      neighbours.push_back(i);
  }
  for (const int a : neighbours) {
    for (const int b : neighbours) {
      if (a < b && connected(a, b, Which::all)) return true;
    }
  }
  return false;
}

// How they turn

bool GearTrain::is_driven(const Gear& gear) const {
  const int axis = index_of(gear);
  return gear.state == GearState::attached && settings_.start_speed != 0 && axis >= 0 &&
         connected(axis, start_axis, Which::attached);
}

void GearTrain::rotate(Gear& gear, float angle) {
  const float old_angle = gear.angle;
  gear.angle += angle;
  propagate(gear, old_angle, nullptr);
}

void GearTrain::propagate(Gear& driver, float old_angle, const Gear* excluded) {
  for (Gear* const gear : meshing_gears(driver, Which::attached)) {
    if (gear != excluded) follow(*gear, driver, old_angle);
  }
}

void GearTrain::follow(Gear& gear, Gear& driver, float old_driver_angle) {
  const float old_angle = gear.angle;
  GearConnection& connection = gear.connection_to(driver);
  if (connection.connected) {
    gear.angle -= (driver.angle - old_driver_angle) * static_cast<float>(driver.type->teeth) /
                  static_cast<float>(gear.type->teeth);
  } else {
    const GearConnection::Phases required{
        required_gap_phase(gear, *driver.type, driver.position, old_driver_angle),
        required_gap_phase(gear, *driver.type, driver.position, driver.angle)};
    const float gap = gap_phase(gear, driver.position);
    try_to_catch(connection, gap, required);
    if (connection.connected) {
      vantel::play_sound("data/sound/game/gears/gears_connected");
      // Takes the gear along by as much as the tooth has moved beyond the gap, so that the two
      // line up.
      gear.angle += required.after - gap;
    }
  }
  // A gear that was not moved ends the chain here. The driver is left out, as it would otherwise
  // be turned again by the gear it has just turned.
  if (gear.angle != old_angle) propagate(gear, old_angle, &driver);
}

void GearTrain::align_neighbours(Gear& arriving, Point2<float> target, float progress, float step) {
  // Neighbours are found by the positions of the axes, so the arriving gear must already be
  // entered on its axis while it is still moving there.
  for (Gear* const gear : meshing_gears(arriving, Which::all)) {
    // Turning a driven neighbour would turn the running train along with it.
    if (gear->state != GearState::attached || is_driven(*gear)) continue;
    // With steps of 0.25 the shares are 1/4, 1/3, 1/2 and then all of what is left, which makes
    // equal parts as long as the arriving gear keeps its angle.
    float correction =
        required_gap_phase(*gear, *arriving.type, target, arriving.angle) - gap_phase(*gear, target);
    // What is left of it is shared among the steps that are left.
    if (progress < 1) correction *= step / (1 - (progress - step));
    rotate(*gear, correction);
    if (progress < 1) continue;
    // Both directions are set, since either gear may come to drive the other.
    arriving.connection_to(*gear).connected = true;
    gear->connection_to(arriving).connected = true;
  }
}

// Without this, connection_to would find the old entry and a neighbour that has moved would count
// as caught already. The neighbour is read through its pointer, so it must still exist.
void GearTrain::drop_stale_connections(Gear& gear) {
  std::erase_if(gear.connections, [](const GearConnection& connection) {
    return connection.neighbour->position != connection.neighbour_position;
  });
}

}  // namespace zarno::gears
