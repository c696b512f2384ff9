/*
 * Finds the window that a point of the screen falls into, and saves and loads the windows. A point
 * is first shifted by the window's position, so the test needs only the window's size.
 */
#include "logic/objs/level_window.h"

#include <algorithm>

#include "lib/io/ostream.h"
#include "logic/places/checked_reading.h"

namespace zarno::game::logic {

bool LevelWindow::contains(math::Point2<float> point) const {
  const auto [x, y] = to_local(point);
  return x >= 0 && y >= 0 && x <= dimensions.width && y <= dimensions.height;
}

void LevelWindow::save(io::OStream& out) const {
  out.write_u8(0) << position << dimensions;
}

void LevelWindow::load(io::IStream& in) {
  in.read_u8();
  read_numbers(in, position, dimensions.width, dimensions.height);
}

const LevelWindow* LevelWindows::at(int index) const {
  return index >= 0 && index < size() ? &windows_[index] : nullptr;
}

// On a shared edge the earlier window wins: with two windows 400 wide at x 0 and 400, x = 400
// gives 0.
int LevelWindows::index_at(math::Point2<float> point) const {
  const auto found =
      std::ranges::find_if(windows_, [&](const LevelWindow& window) { return window.contains(point); });
  return found == windows_.end() ? -1 : static_cast<int>(found - windows_.begin());
}

void LevelWindows::save(io::OStream& out) const {
  out.write_u8(0) << windows_;
}

void LevelWindows::load(io::IStream& in) {
  in.read_u8();
  in >> windows_;
}

}  // namespace zarno::game::logic
