#include "gui/play_field/level_saving.h"

namespace zarno::game::gui {

void LevelSaving::save() {
  (void)desktop_;
}
void LevelSaving::save_if_running() {}
bool LevelSaving::load() {
  return false;
}
void LevelSaving::save_restart_point() {}
void LevelSaving::restore_restart_point() {}

}  // namespace zarno::game::gui
