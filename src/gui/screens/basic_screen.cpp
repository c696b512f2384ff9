/*
 * Gives a screen its own music and its way of coming in, both read from the skin, and tells a
 * callback when the screen is gone. Activation hands the playlist to the shared music player; an
 * empty one leaves the player alone.
 */
#include "gui/screens/basic_screen.h"

#include "gui/effects/create_push_screen_effect.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

BasicScreen::BasicScreen(ScreenSystem& screens, const std::string& skin_path, const std::string& effect_path)
    : vantel::BasicScreen(screens, skin_path),
      screens_(screens),
      playlist_(vantel::common_skin().string(skin_path, "playlist")),
      playlist_random_(vantel::common_skin().bool_value(skin_path, "playlist_random")) {
  set_push_effect(create_push_screen_effect(*this, effect_path.empty() ? skin_path : effect_path));
}

void BasicScreen::set_playlist(const std::string& file_name, bool random) {
  playlist_ = file_name;
  playlist_random_ = random;
  // Takes effect at once, without waiting for the next activation. An empty name is kept but
  // doesn't stop the music.
  if (!playlist_.empty()) screens_.music_player().set_playlist(playlist_, playlist_random_);
}

void BasicScreen::on_activated() {
  vantel::BasicScreen::on_activated();
  if (!playlist_.empty()) screens_.music_player().set_playlist(playlist_, playlist_random_);
}

void BasicScreen::on_removed() {
  // The callback is taken out of the member before the call, so it runs at most once for each time
  // it is set.
  if (const auto tell = std::exchange(on_removed_, nullptr)) tell();
}

}  // namespace zarno::game::gui
