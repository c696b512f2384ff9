#include "framework/widgets/dirty_area.h"

#include <algorithm>

namespace Plim {

namespace {

// More parts cost more than they save.
constexpr std::size_t most_parts = 8;

Rect Around(const Rect& a, const Rect& b) {
  const int left = std::min(a.x, b.x);
  const int top = std::min(a.y, b.y);
  return {left, top, std::max(a.x + a.width, b.x + b.width) - left,
          std::max(a.y + a.height, b.y + b.height) - top};
}

}  // namespace

void DirtyArea::Add(Rect area) {
  if (area.IsEmpty()) return;
  for (auto part = parts_.begin(); part != parts_.end();) {
    if (IntersectRect(*part, area).IsEmpty() && parts_.size() < most_parts) {
      ++part;
    } else {
      // The larger area may now overlap parts that were passed already.
      area = Around(*part, area);
      parts_.erase(part);
      part = parts_.begin();
    }
  }
  parts_.push_back(area);
}

}  // namespace Plim
