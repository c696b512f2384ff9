/*
 * Measures boxes and groups of boxes, and draws random points from them, larger parts being chosen
 * more often. A compound keeps its centre, radius and area as a snapshot, renewed by measure()
 * after add() and load(). Loading reads exactly the fields that saving wrote, in the same order,
 * the base class first.
 */
#include "gui/mini_games/puzzle/zones.h"

#include <algorithm>
#include <cmath>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/random.h"

namespace zarno::puzzle {
namespace {

float distance(Point2<float> a, Point2<float> b) {
  return std::hypot(a.x - b.x, a.y - b.y);
}

}  // namespace

void Zone::save(io::OStream& out) const {
  out.write_u8(0);
}

void Zone::load(io::IStream& in) {
  in.read_u8();
}

// Half the diagonal: a box of 6 by 8 has a radius of 5.
float ZoneBox::radius() const {
  return distance(center(), {box_.left, box_.top});
}

float ZoneBox::area() const {
  const auto [width, height] = box_.dimensions();
  return width * height;
}

Point2<float> ZoneBox::random_point() const {
  const float y = random_between(box_.top, box_.bottom);
  const float x = random_between(box_.left, box_.right);
  return {x, y};
}

void ZoneBox::save(io::OStream& out) const {
  Zone::save(out);
  out.write_u8(0) << box_;
}

void ZoneBox::load(io::IStream& in) {
  Zone::load(in);
  in.read_u8();
  in >> box_;
}

// The zone must not be null, since measure() asks each child for its values.
void ZoneCompound::add(std::shared_ptr<Zone> zone) {
  children_.push_back(std::move(zone));
  measure();
}

// The centre is the plain mean of the children's centres, not weighted by area, and overlaps count
// twice in the area. The radius needs the finished centre, hence the second loop: boxes of radius
// 5 centred at (0, 0) and (10, 0) give the centre (5, 0) and the radius 10.
void ZoneCompound::measure() {
  center_ = {};
  area_ = 0;
  radius_ = 0;
  for (const auto& child : children_) {
    const auto [x, y] = child->center();
    center_ = {center_.x + x, center_.y + y};
    area_ += child->area();
  }
  if (children_.empty()) return;
  const float share = 1 / static_cast<float>(children_.size());
  center_ = {center_.x * share, center_.y * share};
  for (const auto& child : children_)
    radius_ = std::max(radius_, distance(center_, child->center()) + child->radius());
}

std::shared_ptr<Zone> ZoneCompound::random_child() const {
  // With areas 30 and 70, a draw of 45 leaves 15 after the first child and -55 after the second,
  // which is chosen.
  float place = random_between(0, area_);
  for (const auto& child : children_) {
    place -= child->area();
    if (place <= 0) return child;
  }
  // What was lost in rounding.
  return children_.empty() ? nullptr : children_.back();
}

bool ZoneCompound::contains(Point2<float> point) const {
  return std::ranges::any_of(children_, [point](const auto& child) { return child->contains(point); });
}

Point2<float> ZoneCompound::random_point() const {
  const auto child = random_child();
  return child ? child->random_point() : center_;
}

void ZoneCompound::save(io::OStream& out) const {
  Zone::save(out);
  out.write_u8(0) << children_ << center_ << radius_ << area_;
}

// The measures follow from the children.
void ZoneCompound::load(io::IStream& in) {
  Zone::load(in);
  in.read_u8();
  in >> children_ >> center_ >> radius_ >> area_;
  // Null children are dropped before measure() would use them.
  std::erase(children_, nullptr);
  measure();
}

}  // namespace zarno::puzzle
