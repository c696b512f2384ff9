#pragma once

#include "gui/controls/input_control.h"
#include "gui/effects/brush_effect.h"
#include "vantel/screens/basic_screen.h"

namespace zarno::game::gui {

// Where a designer records the strokes of the brush effects. Holding the mouse button draws one, P plays it
// again, F2 writes it to "brush_data.dat" and F3 reads that. The picture's size and the brush stand in
// "data/properties.xml".
class BrushEffectEditor final : public vantel::BasicScreen {
 public:
  explicit BrushEffectEditor(vantel::ScreenSystem& screens);

 private:
  void on_calculate(float dt) override;
  void on_back() override { close(); }
  void on_screen_control_draw(Plim::Graphics& graphics) override;

  void on_key(int key);
  math::Vector2<float> cursor();

  BrushParams brush_;
  Plim::MemoryImage brush_mask_;
  BrushEffect effect_;
  InputControl input_control_{control()};
};

}  // namespace zarno::game::gui
