/*
 * Reads the game's description into plain numbers, names and animation data, and checks that the
 * game can be played with them. Kinds are read one after another, each with its four states and
 * its hint. The checks come last, once the values they compare are in place.
 */
#include "gui/mini_games/rotamo/rotamo_settings.h"

#include <algorithm>

namespace zarno::rotamo {
namespace {

using vantel::demand;
using vantel::MiniGameValues;

constexpr int most_cells_in_line = 100;

// Capped before the cast, so that a huge value can't turn negative as an int: 3,000,000,000
// becomes 1,000,000.
int count(const MiniGameValues& values, std::string_view key) {
  static constexpr unsigned most = 1'000'000;
  return static_cast<int>(std::min(values.get<unsigned>(key), most));
}

RotamoKind::Animation read_animation(const MiniGameValues& kind, const std::string& name) {
  const MiniGameValues values = kind.inside("/states/" + name);
  return {count(values, "/@rows_in_animation"), values.get<float>("/@animation_time")};
}

// The first number without an id ends the list, so the elements must be numbered from 0 without
// gaps: with element0, element1 and element3, only two kinds are read.
std::vector<RotamoKind> read_kinds(const MiniGameValues& game) {
  std::vector<RotamoKind> kinds;
  for (int i = 0;; ++i) {
    const MiniGameValues values = game.inside("/element" + std::to_string(i));
    const std::string id = values.text("/@id");
    if (id.empty()) return kinds;
    kinds.push_back({.id = id,
                     .states = {read_animation(values, "normal0"), read_animation(values, "normal1"),
                                read_animation(values, "active"), read_animation(values, "disappear")},
                     .hint = read_animation(values, "hint")});
  }
}

}  // namespace

RotamoSettings::RotamoSettings(const MiniGameValues& values)
    : board_position(values.pair<Point2<int>>("/board/@pos")),
      cells_images_dir(values.text("/@cells_images_dir")),
      kinds(read_kinds(values)),
      consume_num(count(values, "/consume/@num")),
      goal(count(values, "/@num_consume_for_complete")),
      dist_start(count(values, "/consume/@dist_start")),
      dist_finish(count(values, "/consume/@dist_finish")),
      line_pace{values.get<float>("/line/@initial_speed"), values.get<float>("/line/@speed_max"),
                values.get<float>("/line/@acceleration"), values.get<float>("/line/@back_accel_path")},
      twinkle_interval(values.pair<math::Vector2<float>>("/elements/states/normal1/@time_interval")) {
  // This pair holds the rows first, so its x is the number of rows, while the x of a cell counts
  // columns.
  const auto [num_rows, num_columns] = values.pair<Point2<int>>("/board/@rows_cols");
  rows = num_rows;
  columns = num_columns;
  demand(std::min(rows, columns) > 0 && std::max(rows, columns) <= most_cells_in_line,
         "a board can't have " + values.text("/board/@rows_cols") + " rows and columns");
  // Up to two kinds are kept out of a cell because they would make a run.
  demand(kinds.size() >= 3, "there must be at least three kinds of elements");
  // If one element were enough for a run, no filled board could be without runs.
  demand(consume_num >= 2, "a run must have at least two elements");
  demand(goal > 0, "nothing has to be removed");
}

}  // namespace zarno::rotamo
