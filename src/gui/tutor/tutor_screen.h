#pragma once

#include <memory>

#include "framework/memory_image.h"
#include "gui/screens/basic_screen.h"
#include "gui/tutor/tutor_tooltip.h"

namespace zarno::game::gui {

// The tutor speaks: everything is in the shade but what he speaks of.
class TutorScreen final : public BasicScreen {
 public:
  TutorScreen(ScreenSystem& screens, std::shared_ptr<TutorTooltip> tooltip);

  TutorTooltip& tooltip() { return *tooltip_; }

 private:
  void on_calculate(float dt) override;
  void on_screen_control_draw(Plim::Graphics& graphics) override { graphics.PasteImage(shade_, 0, 0); }

  Plim::MemoryImage shade_;
  std::shared_ptr<TutorTooltip> tooltip_;
};

}  // namespace zarno::game::gui
