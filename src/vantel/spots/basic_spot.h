#pragma once

#include "framework/graphics.h"
#include "vantel/events/event.h"

namespace zarno::vantel {

// A small thing that a screen draws by itself: a text, a picture. It knows where it is and how large, and
// draws nothing while it is hidden.
class BasicSpot {
 public:
  virtual ~BasicSpot() = default;

  Point2<int> position() const { return {static_cast<int>(position_.x), static_cast<int>(position_.y)}; }
  void set_position(Point2<int> position) {
    position_ = {static_cast<float>(position.x), static_cast<float>(position.y)};
  }
  // Between two pixels.
  void set_position_f(Point2<float> position) { position_ = position; }
  Dimensions2<int> dimensions() const { return dimensions_; }
  void set_dimensions(Dimensions2<int> dimensions);

  bool visible() const { return visible_; }
  void set_visible(bool visible) { visible_ = visible; }

  void draw(const Plim::Graphics& graphics) const {
    if (visible_) paint(graphics);
  }

 protected:
  virtual void paint(const Plim::Graphics& graphics) const = 0;
  virtual void on_resized() {}

  Point2<float> position_{0, 0};

 private:
  Dimensions2<int> dimensions_{0, 0};
  bool visible_ = true;
};

}  // namespace zarno::vantel
