#pragma once

#include <memory>
#include <vector>

#include "framework/graphics.h"
#include "lib/math/geometry.h"

namespace zarno::puzzle {

using math::Point2;
using math::Vector2;

// A piece of the torn picture.
class Piece {
 public:
  // How it slides to its place, in parts of the way.
  struct Pace {
    float initial_speed;
    float acceleration;
  };

  // Home is where it belongs on the screen. A fixed piece is there from the start.
  Piece(std::unique_ptr<Plim::MemoryImage> picture, Point2<int> home, bool fixed);

  const Plim::MemoryImage& picture() const { return *picture_; }
  Point2<int> home() const { return home_; }
  // While it is loose.
  Point2<int> position() const { return position_; }
  void set_position(Point2<int> position) { position_ = position; }

  // One of its pixels lies there.
  bool is_under(Point2<int> point) const;
  bool is_within(unsigned distance) const;

  void grab(Point2<int> cursor);
  // True when it is let go near enough to its place, to which it slides from then on.
  bool let_go(unsigned attach_distance, const Pace& pace);
  bool dragging() const { return dragging_; }
  bool attaching() const { return attaching_; }
  bool placed() const { return progress_ >= 1; }

  void update(float dt, Point2<int> cursor, const Pace& pace);
  void draw(const Plim::Graphics& graphics, Vector2<int> shadow_shift, unsigned shadow_alpha) const;

 private:
  std::unique_ptr<Plim::MemoryImage> picture_;
  Point2<int> home_;
  Point2<int> position_;
  Vector2<int> grab_offset_;  // from the cursor
  bool dragging_ = false;
  bool attaching_ = false;
  float progress_ = 0;  // on its way home
  float speed_ = 0;
};

// Cuts a picture along the areas of the mask, which is not larger. The corner is where the picture lies.
std::vector<Piece> cut_pieces(const Plim::Image& picture, const Plim::Image& mask, Point2<int> corner);

}  // namespace zarno::puzzle
