#pragma once

#include "lib/config/config_value.h"

// The program's settings that the rules read.
namespace zarno::game::logic::config {

extern const vantel::ConfigValueReadOnly<int> screen_lx;
extern const vantel::ConfigValueReadOnly<int> screen_ly;

extern const vantel::ConfigValueReadOnly<std::string> objects_folder;         // what describes the objects
extern const vantel::ConfigValueReadOnly<std::string> objects_images_folder;  // their pictures

extern const vantel::ConfigValueReadOnly<int> num_lifes;
extern const vantel::ConfigValueReadOnly<float> objs_box_search_size;  // how near a click must be, in pixels

extern const vantel::ConfigValueReadOnly<float> click_error;       // what a bad click adds to their count
extern const vantel::ConfigValueReadOnly<float> error_fall_speed;  // what the count loses in a second
extern const vantel::ConfigValueReadOnly<float> error_for_foul;

extern const vantel::ConfigValueReadOnly<bool> cheating;  // the tools of the level's designer are there
extern const vantel::ConfigValueReadOnly<bool> tips_infinity;
extern const vantel::ConfigValueReadOnly<bool> disable_auto_mission_complete;
extern const vantel::ConfigValueReadOnly<bool> check_level_marking;
extern const vantel::ConfigValueReadOnly<std::string> play_mode_prefer;

}  // namespace zarno::game::logic::config
