#pragma once

#include <memory>
#include <vector>

#include "gui/mini_games/approach_motion.h"
#include "gui/mini_games/rotamo/rotamo_element.h"

namespace zarno::rotamo {

enum class Axis { row, column };

// So many cells on.
constexpr Point2<int> moved(Point2<int> cell, Axis axis, int cells) {
  return axis == Axis::row ? Point2<int>{cell.x + cells, cell.y} : Point2<int>{cell.x, cell.y + cells};
}

constexpr Axis across(Axis axis) {
  return axis == Axis::row ? Axis::column : Axis::row;
}

// Elements that have left the board together and move along a row or column: those that the player slides, or
// those that fall into a gap. Lengths along the line are in pixels from the edge of the board.
struct RotamoLine {
  RotamoLine(Axis line_axis, int line_index) : axis(line_axis), index(line_index) {}

  // Of the board.
  Point2<int> cell(int place) const {
    return axis == Axis::row ? Point2<int>{place, index} : Point2<int>{index, place};
  }

  Axis axis;
  int index;  // of the row or column
  std::vector<std::unique_ptr<RotamoElement>> elements;
  float offset = 0;  // where the first element begins
  bool by_player = false;

  // The cell in which the first element comes to rest, once the line travels.
  int target_cell = 0;
  game::gui::ApproachMotion motion;
};

}  // namespace zarno::rotamo
