#pragma once

#include <vector>

#include "lib/io/object.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {

// A part of the screen in which the scene is shown. Most levels have one; where differences are to be found,
// there are two side by side.
struct LevelWindow {
  math::Point2<float> position;
  math::Dimensions2<float> dimensions;

  // Its edges belong to it.
  bool contains(math::Point2<float> point) const;
  // Between the screen's points and its own.
  math::Point2<float> to_level(math::Point2<float> point) const { return point + offset(); }
  math::Point2<float> to_local(math::Point2<float> point) const { return point - offset(); }

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  math::Vector2<float> offset() const { return {position.x, position.y}; }
};

class LevelWindows {
 public:
  LevelWindows() = default;
  explicit LevelWindows(std::vector<LevelWindow> windows) : windows_(std::move(windows)) {}

  int size() const { return static_cast<int>(windows_.size()); }
  // Null when there is none.
  const LevelWindow* at(int index) const;
  // The first one that has the point; -1 when none has.
  int index_at(math::Point2<float> point) const;

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  std::vector<LevelWindow> windows_;
};

}  // namespace zarno::game::logic
