#pragma once

#include <memory>
#include <vector>

#include "lib/io/object.h"
#include "lib/math/geometry.h"

namespace zarno::puzzle {

using math::Point2;

// A part of the plane from which points can be drawn.
class Zone : public io::Object {
 public:
  virtual bool contains(Point2<float> point) const = 0;
  // Of a circle around the centre in which the zone lies.
  virtual float radius() const = 0;
  virtual float area() const = 0;
  virtual Point2<float> center() const = 0;
  virtual Point2<float> random_point() const = 0;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;
};

class ZoneBox final : public Zone {
 public:
  ZoneBox() = default;
  explicit ZoneBox(const math::Rect2<float>& box) : box_(box) {}

  const math::Rect2<float>& box() const { return box_; }

  bool contains(Point2<float> point) const override { return box_.contains(point); }
  float radius() const override;
  float area() const override;
  Point2<float> center() const override { return box_.center(); }
  Point2<float> random_point() const override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  math::Rect2<float> box_;
};

// Several zones as one.
class ZoneCompound final : public Zone {
 public:
  void add(std::shared_ptr<Zone> zone);

  const std::vector<std::shared_ptr<Zone>>& children() const { return children_; }
  // A larger one is drawn more often. Null when there is none.
  std::shared_ptr<Zone> random_child() const;

  bool contains(Point2<float> point) const override;
  float radius() const override { return radius_; }
  float area() const override { return area_; }
  Point2<float> center() const override { return center_; }
  Point2<float> random_point() const override;

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 private:
  void measure();

  std::vector<std::shared_ptr<Zone>> children_;
  Point2<float> center_;
  float radius_ = 0;
  float area_ = 0;
};

}  // namespace zarno::puzzle
