#include "gui/config.h"

namespace zarno::game::gui::config {

using vantel::ConfigValueReadOnly;
using vantel::UserConfigValue;

const ConfigValueReadOnly<std::string> data_folder("data/@path", "Data/");

UserConfigValue<bool> full_screen("screen/@full_screen", true);
UserConfigValue<bool> acceleration_3d("screen/@acceleration_3d", true);
UserConfigValue<bool> custom_cursors("screen/@custom_cursors", true);
UserConfigValue<int> sound_volume("sound/@volume", 30);
UserConfigValue<int> music_volume("music/@volume", 50);

const ConfigValueReadOnly<bool> draw_control_rect("debug/@draw_control_rect", false);

namespace {

// Configuration files have these, though nothing reads them.
const ConfigValueReadOnly<float> foul_dtime("game/@foul_dtime", 30);
const ConfigValueReadOnly<bool> draw_level_dynamic_shine("campaign_screen/@draw_level_dynamic_shine", false);

}  // namespace

}  // namespace zarno::game::gui::config
