#pragma once

namespace Plim {

struct Point {
  float x, y;
};

// Moves, turns and scales positions.
struct Matrix3x3 {
  float rows[3][3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};

  Point MapVector(Point p) const {
    return {rows[0][0] * p.x + rows[0][1] * p.y + rows[0][2],
            rows[1][0] * p.x + rows[1][1] * p.y + rows[1][2]};
  }
};

}  // namespace Plim
