#include "gui/config.h"

namespace zarno::game::gui::config {

using vantel::ConfigValueReadOnly;
using vantel::UserConfigValue;

// The program's own settings may say how loud it is for a new player.
void VolumeSetting::store_default() const {
  vantel::user_config().set(key(), vantel::app_config().get(key() + "_default", default_));
}

const ConfigValueReadOnly<std::string> data_folder("data/@path", "Data/");

UserConfigValue<bool> full_screen("screen/@full_screen", true);
UserConfigValue<bool> acceleration_3d("screen/@acceleration_3d", true);
UserConfigValue<bool> custom_cursors("screen/@custom_cursors", true);
VolumeSetting sound_volume("sound/@volume", 30);
VolumeSetting music_volume("music/@volume", 50);

const ConfigValueReadOnly<bool> draw_control_rect("debug/@draw_control_rect", false);

namespace {

// Configuration files have these, though nothing reads them.
const ConfigValueReadOnly<float> foul_dtime("game/@foul_dtime", 30);
const ConfigValueReadOnly<bool> draw_level_dynamic_shine("campaign_screen/@draw_level_dynamic_shine", false);

}  // namespace

}  // namespace zarno::game::gui::config
