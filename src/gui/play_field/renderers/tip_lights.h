#pragma once

#include <memory>

#include "gui/play_field/renderers/effect.h"
#include "gui/play_field/renderers/stars.h"

namespace zarno::game::gui {

class ObjDrawer;
class ObjRenderer;

// Shows the player an object: a few times, stars spread from its outline. The view may have to turn to it
// first.
class TipLights final : public Effect {
 public:
  TipLights(std::weak_ptr<const ObjRenderer> obj, const math::Rect2<int>& view);

  // From the first time on, whatever has been shown already.
  void start_again();
  void draw(const Plim::Graphics& graphics) override { stars_.draw(graphics); }

 private:
  void play(float dt) override;
  bool is_over() const override;
  bool is_in_view(const ObjDrawer& drawer) const;
  void spread_stars(const ObjRenderer& obj);

  std::weak_ptr<const ObjRenderer> obj_;
  math::Rect2<int> view_;  // of the screen
  unsigned times_left_ = 0;
  float until_next_ = 0;  // seconds
  Stars stars_;
  math::Point2<float> top_left_;  // of the object, when it was seen last
};

}  // namespace zarno::game::gui
