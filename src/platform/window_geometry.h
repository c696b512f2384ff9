#pragma once

// Where a window stands on the desktop, and where the design stands in the window.

#include <optional>

#include "platform/window.h"

namespace platform {

// The largest box of the design's aspect, centred in the window.
Box letterbox(Point window, Point design);

// The design point under a point of the window, also beyond the picture's edges.
Point to_design(Point point, const Box& picture, Point design);
// The first point of the window that lies on the design point.
Point to_window(Point point, const Box& picture, Point design);

// The design size, or the largest of its aspect that leaves room for a frame on the desktop.
Point fitting_size(const Box& work_area, Point design);

// The frame's corner: the wanted one moved inside the work area, or the place of a new window.
Point place_window(const Box& work_area, Point size, std::optional<Point> wanted);

}  // namespace platform
