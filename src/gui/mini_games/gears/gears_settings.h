#pragma once

#include <string>
#include <vector>

#include "vantel/mini_game/mini_game_values.h"

namespace zarno::gears {

using math::Point2;
using math::Vector2;

// A sort of wheel. Its base circle carries teeth and gaps side by side.
struct GearType {
  std::string image;
  int teeth;
  int loose_count;  // so many lie ready for the player
  float base_radius;
  float outer_radius;  // with the teeth

  // From one tooth to the next, in radians.
  float pitch;
  // The first tooth begins at the gear's angle; these are the middles of the tooth and of the gap after it.
  float tooth_middle;
  float gap_middle;
};

struct GearsSettings {
  explicit GearsSettings(const vantel::MiniGameValues& values);

  std::string gears_images_dir;
  std::string game_field_border;

  // In pixels; lengths along the base circle.
  struct Tooth {
    float height;
    float base_length;
    float top_length;
    float gap_length;
  } tooth;
  std::vector<GearType> gear_types;
  std::vector<Point2<float>> points;  // of the axes

  struct End {
    int point;
    int gear;
  } start, finish;
  float start_speed;  // radians in a second, clockwise

  Point2<int> game_field_min;  // the column in which the loose gears lie
  Point2<int> game_field_max;

  // How a gear comes onto an axis and off it again, in parts of the way.
  struct Movement {
    float initial_speed;
    float speed_max;
    float acceleration;
    float back_acceleration;
  } movement;
  float attach_distance;
  Vector2<float> shadow_shift_free;
  Vector2<float> shadow_shift_attached;
  float alpha_min;  // of a gear over an axis, to 255
};

}  // namespace zarno::gears
