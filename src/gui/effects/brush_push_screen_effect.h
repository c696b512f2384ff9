#pragma once

#include <memory>
#include <string>

#include "gui/effects/brush_effect.h"
#include "vantel/screens/push_screen_effect.h"

namespace zarno::game::gui {

// A brush paints the screen onto its background. In the common skin the node has the "time" in seconds, the
// stroke's file "brush_data_fname" and, when only a part of the screen is painted, "box_for_brush" with its
// place.
class BrushPushScreenEffect final : public vantel::PushScreenEffect {
 public:
  BrushPushScreenEffect(vantel::BasicScreen& screen, std::string skin_path);

  void start() override;
  bool update(float dt) override;
  void on_draw(Plim::Graphics& graphics) override;

 private:
  std::string skin_path_;
  BrushEffect brush_effect_;
  Plim::Rect box_;  // what is painted, in the screen
  std::shared_ptr<const Plim::Image> brush_;
  math::Vector2<int> brush_shift_;
};

}  // namespace zarno::game::gui
