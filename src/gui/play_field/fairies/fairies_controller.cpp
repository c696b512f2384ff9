#include "gui/play_field/fairies/fairies_controller.h"

namespace zarno::game::gui {

FairiesController::FairiesController(GameDesktop& desktop) : desktop_(desktop) {}
void FairiesController::update() {
  (void)desktop_, (void)enabled_;
}

}  // namespace zarno::game::gui
