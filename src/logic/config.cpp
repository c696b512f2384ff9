/*
 * Defines the settings as constants, each pairing a path such as "game/@num_lifes" with a default
 * such as 3.
 */
#include "logic/config.h"

namespace zarno::game::logic::config {

using vantel::ConfigValueReadOnly;

const ConfigValueReadOnly<int> screen_lx("screen/@lx", 1024);
const ConfigValueReadOnly<int> screen_ly("screen/@ly", 768);

const ConfigValueReadOnly<std::string> objects_folder("data/@objects_folder", "data\\Logic\\Objects");
const ConfigValueReadOnly<std::string> objects_images_folder("data/@objects_images_folder",
                                                             "data\\Gui\\Objects");

const ConfigValueReadOnly<int> num_lifes("game/@num_lifes", 3);
// The full side of the search box, so a click reaches half of it each way: 2.5 pixels at 5.
const ConfigValueReadOnly<float> objs_box_search_size("game/@objs_box_search_size", 5);

// These three work together: at the defaults three quick bad clicks reach 6 and pass the foul
// limit of 5, while two leave 4, which is forgotten after four seconds.
const ConfigValueReadOnly<float> click_error("bad_clicks/@click_error", 2);
const ConfigValueReadOnly<float> error_fall_speed("bad_clicks/@error_fall_speed", 1);
const ConfigValueReadOnly<float> error_for_foul("bad_clicks/@error_for_foul", 5);

const ConfigValueReadOnly<bool> cheating("debug/@cheating", false);
// With this on, using a tip leaves its charge full.
const ConfigValueReadOnly<bool> tips_infinity("debug/@tips_infinity", false);
const ConfigValueReadOnly<bool> disable_auto_mission_complete("debug/@disable_auto_mission_complete", false);
const ConfigValueReadOnly<bool> check_level_marking("debug/@check_level_marking", false);
// It stands in the file for designers; nothing reads it.
const ConfigValueReadOnly<bool> skip_checking_playlists("debug/@skip_checking_playlists", false);
const ConfigValueReadOnly<std::string> play_mode_prefer("debug/@play_mode_prefer", "");

}  // namespace zarno::game::logic::config
