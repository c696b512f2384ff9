#pragma once

#include <optional>
#include <vector>

#include "framework/graphics.h"
#include "gui/effects/brush_params.h"
#include "lib/math/geometry.h"

namespace zarno::game::gui {

// A picture to paint on. One stroke is one coat: where it crosses itself it gets no thicker, and an eraser
// takes no more than once.
class PaintBoard {
 public:
  // Paint sticks only where the mask is light; without one, nowhere.
  PaintBoard(math::Dimensions2<int> size, const Plim::Image* mask);

  bool is_paintable(math::Point2<int> point) const;

  // Without a colour it is an eraser.
  void start_stroke(const BrushParams& brush, const std::optional<Plim::Color>& color);
  void stroke(math::Point2<int> from, math::Point2<int> to);
  void finish_stroke();
  bool is_painting() const { return painting_; }
  void clear();

  const Plim::MemoryImage& picture() const { return picture_; }
  // False when it has another size.
  bool set_picture(const Plim::MemoryImage& picture);

  void draw(const Plim::Graphics& graphics, math::Point2<int> position) const;

 private:
  math::Dimensions2<int> size_;
  std::vector<bool> mask_;
  Plim::MemoryImage picture_;
  // While painting: the coat, or the picture as it was before the eraser came.
  Plim::MemoryImage layer_;
  BrushParams brush_;
  std::optional<Plim::Color> color_;
  bool painting_ = false;
};

}  // namespace zarno::game::gui
