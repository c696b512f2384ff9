#pragma once

#include "core/session/session.h"
#include "gui/cursors/cursor_manager.h"
#include "vantel/app/app.h"
#include "vantel/screens/screen_system.h"
#include "vantel/sound/music_player.h"

namespace zarno::game::gui {

// The game's screens with what they share: the player's session, the music, the pointers. Any screen is
// opened by whoever wants it, and lives as long as it is seen:
//
//     screens.push_modal_screen(std::make_shared<OptionsScreen>(screens));
class ScreenSystem final : public vantel::ScreenSystem {
 public:
  // Both must live longer.
  ScreenSystem(vantel::App& app, core::ProfilesList& profiles);
  // The screens go first, while they still reach everything here.
  ~ScreenSystem() override;

  vantel::App& app() { return app_; }
  core::Session& session() { return session_; }
  CursorManager& cursor_manager() { return cursor_manager_; }
  vantel::MusicPlayer& music_player() { return music_player_; }

  // Something of the player's couldn't be saved, and he hasn't heard of it yet. He soon will, once: who can't
  // make room wants to play all the same.
  bool has_bad_news() const;

 private:
  void on_calculating() override;

  vantel::App& app_;
  vantel::MusicPlayer music_player_;
  CursorManager cursor_manager_;
  core::Session session_;
  bool told_of_failed_saving_ = false;
};

}  // namespace zarno::game::gui
