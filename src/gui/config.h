#pragma once

#include "lib/config/config_value.h"

// The settings that several screens read. Those of a single one stand beside it.
namespace zarno::game::gui::config {

extern const vantel::ConfigValueReadOnly<std::string> data_folder;

extern vantel::UserConfigValue<bool> full_screen;
extern vantel::UserConfigValue<bool> acceleration_3d;
extern vantel::UserConfigValue<bool> custom_cursors;

// In percent.
class VolumeSetting final : public vantel::UserConfigValue<int> {
 public:
  using UserConfigValue::UserConfigValue;

 private:
  void store_default() const override;
};
extern VolumeSetting sound_volume;
extern VolumeSetting music_volume;

extern const vantel::ConfigValueReadOnly<bool> draw_control_rect;

}  // namespace zarno::game::gui::config
