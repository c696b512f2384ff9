#pragma once

#include <memory>
#include <vector>

#include "lib/io/object.h"
#include "lib/math/geometry.h"

namespace zarno::game::logic {

// One layer of the scene, mostly wider than the screen. When the view moves, near planes move faster than far
// ones.
class Plane : public io::Object {
 public:
  Plane() = default;
  // In the middle of the screen.
  explicit Plane(math::Dimensions2<float> size);

  const math::Dimensions2<float>& size() const { return size_; }
  const math::Vector2<float>& offset() const { return offset_; }
  void move(float dx) { offset_.x += dx; }

  // Between the points of its window and its own.
  math::Point2<float> to_level(math::Point2<float> point) const { return point + offset_; }
  math::Point2<float> to_plane(math::Point2<float> point) const { return point - offset_; }

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  math::Vector2<float> offset_;
  math::Dimensions2<float> size_;
};

// The planes of a level. The first one tells how far the view can move.
class Planes {
 public:
  Planes() = default;
  explicit Planes(const std::vector<math::Dimensions2<float>>& sizes);

  int size() const { return static_cast<int>(planes_.size()); }
  // Null when there is none.
  const Plane* at(int index) const;
  // Moves the view to the right.
  void scroll(float dx);

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  std::vector<std::shared_ptr<Plane>> planes_;
};

}  // namespace zarno::game::logic
