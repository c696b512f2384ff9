/*
 * Takes a snapshot of the settings in force and can put a whole set into force again. The window
 * mode and the acceleration come from the running app, the rest from the config values.
 */
#include "gui/options/options_holder.h"

#include "gui/config.h"
#include "gui/screens/screen_system.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {

OptionsHolder::OptionsHolder(ScreenSystem& screens)
    : full_screen(!screens.app().Window().IsWindowed()),
      acceleration_3d(screens.app().UsesDirect3D()),
      custom_cursors(config::custom_cursors.value()),
      sound_volume(config::sound_volume.value()),
      music_volume(config::music_volume.value()),
      screens_(screens) {}

// All five values go out, not just a changed one, so a holder kept for long would bring back old
// settings.
void OptionsHolder::apply() const {
  screens_.app().ChangeScreenMode(!full_screen, acceleration_3d);
  screens_.cursor_manager().set_custom_cursors(custom_cursors);
  vantel::volume_to_sound(sound_volume);
  vantel::volume_to_music(music_volume);

  config::full_screen.set(full_screen);
  config::acceleration_3d.set(acceleration_3d);
  config::custom_cursors.set(custom_cursors);
  config::sound_volume.set(sound_volume);
  config::music_volume.set(music_volume);
}

}  // namespace zarno::game::gui
