#pragma once

#include <vector>

#include "framework/graphics.h"
#include "framework/shared_images.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

// A small light that goes through the frames of its picture once and is gone.
struct Star {
  math::Point2<float> middle;  // on the screen
  float life = 1;              // seconds
  float age = 0;               // below 0 it isn't there yet
  float angle = 0;             // radians, counter-clockwise
  float scale = 1;
  math::Vector2<float> velocity = {};      // pixels a second
  math::Vector2<float> acceleration = {};  // per second
};

// Stars of one picture. They only need somebody who calls update and draw.
class Stars {
 public:
  explicit Stars(Plim::SharedImageRef picture);

  void add(const Star& star) { stars_.push_back(star); }
  bool empty() const { return stars_.empty(); }

  void update(float dt);
  void draw(const Plim::Graphics& graphics) const;

  void move_by(math::Vector2<float> offset);
  void set_scale(float scale);

 private:
  Plim::SharedImageRef picture_;
  std::vector<Plim::Rect> frames_;  // what is to be seen of each cell
  std::vector<Star> stars_;
};

// Where stars stand along the outlines of what a picture shows.
struct OutlinePlace {
  math::Vector2<float> offset;  // from the picture's upper left corner
  float way;                    // from the outline's first point to here
  float outline_length;
};

// As many pixels apart as the interval says, or more if there would be too many. Pixels are seen from this
// alpha on.
std::vector<OutlinePlace> places_on_outlines(const Plim::Image& picture, float visible_alpha, float interval,
                                             unsigned most);

float random_angle();

// Those that sparkle around a thing that was taken, or has come.
Stars make_taken_stars(const Plim::Image& picture, float visible_alpha, math::Point2<float> top_left);

}  // namespace zarno::game::gui
