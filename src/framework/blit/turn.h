#pragma once

#include "framework/blit/rows.h"
#include "framework/rect.h"

namespace Plim::blit {

// Where a turned picture lies: the point (center_x, center_y), measured from the part's top left corner,
// lands on (x, y) of the target, and the part is scaled and turned counter-clockwise about it.
struct Turn {
  double x, y;
  double center_x, center_y;
  double angle;  // radians
  double scale;
};

// Lays a part of the source turned over the target, but only inside the clip, which must lie inside the
// target, as the part must inside the source. The picture's edge fades over one pixel of the source.
void DrawTurned(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                const Turn& turn, DrawMode mode, const Color& tint);

}  // namespace Plim::blit
