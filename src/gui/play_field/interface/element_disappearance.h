#pragma once

#include <memory>

#include "framework/graphics.h"
#include "gui/play_field/interface/task_picture.h"

namespace zarno::game::gui {

// How a task that is done leaves the list. It stands still while no time passes.
class ElementDisappearance {
 public:
  virtual ~ElementDisappearance() = default;

  virtual void update(float dt) = 0;
  virtual bool finished() const = 0;
  // The position is that of the element's box.
  virtual void draw(const Plim::Graphics& graphics, math::Point2<float> position) const = 0;
  // What lies above all elements.
  virtual void draw_top(const Plim::Graphics&, math::Point2<float>) const {}
};

// The skin's way: the element fades out from the alpha that it has, or a brush wipes it off. Null when there
// is none; the picture stands in the middle of the box.
std::unique_ptr<ElementDisappearance> make_disappearance(const TaskPicture& picture,
                                                         math::Dimensions2<int> box, float alpha);

}  // namespace zarno::game::gui
