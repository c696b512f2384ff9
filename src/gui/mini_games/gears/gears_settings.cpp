/*
 * Reads a board's settings and checks them once, so that the game can use sizes and indices
 * without testing them again. Tooth sizes come first because the wheel types are worked out from
 * them. The two ends come after the wheel types and points, since their indices are checked
 * against both lists.
 */
#include "gui/mini_games/gears/gears_settings.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zarno::gears {
namespace {

using vantel::demand;
using vantel::MiniGameValues;

// Both limits are far within the range of int, so the casts below keep the values.
constexpr unsigned most_teeth = 1000;
constexpr unsigned most_gears = 100;

std::vector<GearType> read_gear_types(const MiniGameValues& gears, const GearsSettings::Tooth& tooth) {
  std::vector<GearType> types;
  for (int i = 0;; ++i) {
    const MiniGameValues values = gears.inside("/gear" + std::to_string(i));
    // The list ends at the first number that lacks one of the three attributes; gears after such a
    // gap aren't read.
    if (!values.exists("/@image") || !values.exists("/@n") || !values.exists("/@num")) return types;
    const auto teeth = values.get<unsigned>("/@n"), loose_count = values.get<unsigned>("/@num");
    const std::string name = "the gear \"" + values.text("/@image") + "\"";
    // No teeth would mean a radius of 0, by which the angles below are divided.
    demand(0 < teeth && teeth <= most_teeth, name + " can't have " + values.text("/@n") + " teeth");
    demand(loose_count <= most_gears, "there are too many of " + name);
    // Teeth and gaps fill the base circle exactly. With 20 teeth of 9 and gaps of 7 it is 320
    // around, and the radius is about 50.9.
    const float radius =
        static_cast<float>(teeth) * (tooth.base_length + tooth.gap_length) / (2 * std::numbers::pi_v<float>);
    // An arc divided by the radius gives its angle. In the same example the pitch is 16 / 50.9,
    // about 0.314 or a twentieth of a turn, the tooth's middle lies at 0.088 and the gap's at
    // 0.245.
    types.push_back({.image = values.text("/@image"),
                     .teeth = static_cast<int>(teeth),
                     .loose_count = static_cast<int>(loose_count),
                     .base_radius = radius,
                     .outer_radius = radius + tooth.height,
                     .pitch = (tooth.base_length + tooth.gap_length) / radius,
                     .tooth_middle = tooth.base_length / (2 * radius),
                     .gap_middle = tooth.base_length / radius + tooth.gap_length / (2 * radius)});
  }
}

std::vector<Point2<float>> read_points(const MiniGameValues& values) {
  std::vector<Point2<float>> points;
  for (int i = 0;; ++i) {
    const std::string key = "/@point" + std::to_string(i);
    if (!values.exists(key)) return points;
    points.push_back(values.pair<Point2<float>>(key));
  }
}

}  // namespace

GearsSettings::GearsSettings(const MiniGameValues& values)
    : gears_images_dir(values.text("/@gears_images_dir")),
      game_field_border(values.text("/@game_field_border")),
      tooth{values.get<float>("/gears/tooth/@h"), values.get<float>("/gears/tooth/@l0"),
            values.get<float>("/gears/tooth/@l1"), values.get<float>("/gears/tooth/@d")},
      game_field_min(values.pair<Point2<int>>("/game_field/@min")),
      game_field_max(values.pair<Point2<int>>("/game_field/@max")),
      movement{values.get<float>("/gear_attach/@initial_speed"), values.get<float>("/gear_attach/@speed_max"),
               values.get<float>("/gear_attach/@acceleration"),
               values.get<float>("/gear_attach/@back_acceleration")},
      attach_distance(values.get<float>("/gear_attach/@distance")),
      shadow_shift_free(values.pair<Vector2<float>>("/gear_shadow_shift/@free")),
      shadow_shift_attached(values.pair<Vector2<float>>("/gear_shadow_shift/@attached")),
      alpha_min(values.get<float>("/gears/@alpha_min")) {
  const auto [height, base_length, top_length, gap_length] = tooth;
  // Single lengths may be 0, such as the top of a pointed tooth, but a tooth and its gap together
  // may not. The sum is finite only if no part is infinite or NaN.
  demand(std::min({height, base_length, top_length, gap_length}) >= 0 && base_length + gap_length > 0 &&
             std::isfinite(height + base_length + top_length + gap_length),
         "the teeth have no size");
  // With neither, the speed would never rise above 0 and a gear would stay on its way.
  demand(movement.initial_speed > 0 || movement.acceleration > 0, "gears never come to their axes");
  gear_types = read_gear_types(values.inside("/gears"), tooth);
  points = read_points(values.inside("/points"));

  const auto read_end = [&](const MiniGameValues& end) {
    const auto point = end.get<unsigned>("/@point"), gear = end.get<unsigned>("/@gear");
    demand(point < points.size(), "there is no point" + std::to_string(point));
    demand(gear < gear_types.size(), "there is no gear" + std::to_string(gear));
    return End{static_cast<int>(point), static_cast<int>(gear)};
  };
  start = read_end(values.inside("/ends/start"));
  finish = read_end(values.inside("/ends/finish"));
  // May be 0, which leaves the wheel still, or negative, which turns it the other way.
  start_speed = values.get<float>("/ends/start/@speed");
}

}  // namespace zarno::gears
