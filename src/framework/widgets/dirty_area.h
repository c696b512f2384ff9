#pragma once

#include <vector>

#include "framework/rect.h"

namespace Plim {

// The parts of a picture that have to be drawn again: a few rectangles that don't overlap.
class DirtyArea {
 public:
  void Add(Rect area);
  const std::vector<Rect>& Parts() const { return parts_; }

 private:
  std::vector<Rect> parts_;
};

}  // namespace Plim
