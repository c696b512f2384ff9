#include "gui/play_field/level_end.h"

namespace zarno::game::gui {

void LevelEnd::reset() {
  (void)desktop_;
}
void LevelEnd::update() {}

}  // namespace zarno::game::gui
