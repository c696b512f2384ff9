#pragma once

#include "lib/config/config_value.h"

// The settings that several screens read. Those of a single one stand beside it.
namespace zarno::game::gui::config {

extern const vantel::ConfigValueReadOnly<std::string> data_folder;

extern vantel::UserConfigValue<bool> full_screen;
extern vantel::UserConfigValue<bool> acceleration_3d;
extern vantel::UserConfigValue<bool> custom_cursors;
extern vantel::UserConfigValue<int> sound_volume;  // percent
extern vantel::UserConfigValue<int> music_volume;

extern const vantel::ConfigValueReadOnly<bool> draw_control_rect;

}  // namespace zarno::game::gui::config
