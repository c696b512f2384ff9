#pragma once

#include <optional>
#include <vector>

#include "gui/mini_games/gears/gears_settings.h"

namespace zarno::gears {

struct Gear;

// What a gear knows of a neighbour that it has met. Once their teeth have caught, they stay together.
struct GearConnection {
  const Gear* neighbour;
  Point2<float> neighbour_position;
  bool connected = false;
  bool approaching = false;
  // Where the neighbour's tooth wanted the gear's gap when the last step began and when it ended.
  struct Phases {
    float before;
    float after;
  };
  std::optional<Phases> previous = {};
};

enum class GearState {
  free,
  attaching,  // on its way onto an axis
  attached,
  detaching,  // on its way off it
};

struct Gear {
  const GearType* type;
  Point2<float> position;  // of its middle
  float angle = 0;         // radians, clockwise
  GearState state = GearState::free;
  std::vector<GearConnection> connections = {};

  GearConnection& connection_to(const Gear& neighbour);
};

struct Axis {
  Point2<float> position;
  Gear* gear = nullptr;
};

float square_distance(Point2<float> a, Point2<float> b);

// Gears on their axes, how they mesh and how one turns the next.
class GearTrain {
 public:
  // The settings must live longer, and so must all gears that are put on its axes.
  explicit GearTrain(const GearsSettings& settings);

  std::vector<Axis> axes;
  int start_axis;
  int finish_axis;

  Axis* axis_of(const Gear& gear);
  bool is_on_end(const Gear& gear) const;

  // Through gears that mesh.
  enum class Which { all, attached };
  bool connected(int from, int to, Which which) const;

  // The first one near a loose gear, or near its shadow, onto which it may be put; -1 when there is none.
  int accepting_axis(const Gear& gear, Point2<float> shadow) const;

  // By so many radians, with all that it drives.
  void rotate(Gear& gear, float angle);
  // Turns those that stand still around an arriving gear so that their teeth fit. It has come so far, by so
  // much in this step.
  void align_neighbours(Gear& arriving, Point2<float> target, float progress, float step);
  // Those to gears that were moved since.
  static void drop_stale_connections(Gear& gear);

 private:
  int index_of(const Gear& gear) const;
  bool mesh(const GearType& a, Point2<float> position_a, const GearType& b, Point2<float> position_b) const;
  bool axes_mesh(int a, int b, Which which) const;
  std::vector<Gear*> meshing_gears(const Gear& gear, Which which) const;
  bool accepts(int axis, const Gear& gear, Point2<float> shadow) const;
  bool makes_loop(int axis, const Gear& gear) const;
  bool is_driven(const Gear& gear) const;
  void propagate(Gear& driver, float old_angle, const Gear* excluded);
  void follow(Gear& gear, Gear& driver, float old_driver_angle);

  const GearsSettings& settings_;
};

}  // namespace zarno::gears
