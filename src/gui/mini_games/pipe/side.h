#pragma once

#include "lib/math/geometry.h"

namespace zarno::pipe {

using math::Point2;

// Of a cell, clockwise.
enum class Side { up, right, down, left };

constexpr Side turned(Side side, int quarter_turns) {
  return static_cast<Side>((static_cast<int>(side) + quarter_turns) & 3);
}

constexpr Side opposite(Side side) {
  return turned(side, 2);
}

// What lies beyond the side; x is the column, y the row.
constexpr Point2<int> neighbour_cell(Point2<int> cell, Side side) {
  switch (side) {
    case Side::up:
      return {cell.x, cell.y - 1};
    case Side::right:
      return {cell.x + 1, cell.y};
    case Side::down:
      return {cell.x, cell.y + 1};
    case Side::left:
      return {cell.x - 1, cell.y};
  }
  return cell;
}

}  // namespace zarno::pipe
