#pragma once

#include "framework/blit/rows.h"
#include "framework/rect.h"

namespace Plim::blit {

// A rectangle whose sides may lie between pixels.
struct Area {
  double x, y, width, height;
};

// Both lay a part of the source over an area of the target, but only inside the clip, which must lie inside
// the target, as the part must inside the source. A pixel belongs to the area when its middle does.

// Each pixel takes the nearest one of the source.
void StretchQuick(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                  const Area& area, DrawMode mode, const Color& tint);

// Each pixel takes the mean of what it covers in the source, or a mixture of its neighbours when it covers
// less than one pixel.
void StretchSmooth(const Target& target, const Rect& clip, const Source& source, const Rect& part,
                   const Area& area, DrawMode mode, const Color& tint);

}  // namespace Plim::blit
