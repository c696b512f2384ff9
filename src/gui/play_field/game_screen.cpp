/*
 * Passes a screen's steps and activation on to the play field, and opens the modal screens that
 * the field asks for through callbacks. Pausing turns on one flag, held_: hold() sets it when this
 * screen itself stops the game, and on_activated() resumes only then. The first step starts the
 * field; later ones calculate it.
 */
#include "gui/play_field/game_screen.h"

#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/game_pause_screen.h"
#include "gui/options/options_screen.h"
#include "lib/profiler.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {

using logic::GameActionId;

GameScreen::GameScreen(ScreenSystem& screens, const LevelInfo& level)
    : BasicScreen(screens, "menu/game"), desktop_(*this, level) {
  desktop_.set_on_menu([this] { show_game_break(); });
  desktop_.set_on_pause([this] { show_pause(); });
  desktop_.level_end().set_on_mission_failed([this] { on_mission_failed(); });
}

// The body runs before the members are destroyed, so the packet is sent while desktop_ still
// exists.
GameScreen::~GameScreen() {
  screen_system().session().packets_sender().send<GameActionId::level_screen_left>();
}

void GameScreen::set_on_level_complete(std::function<void()> callback) {
  desktop_.level_end().set_on_level_complete(std::move(callback));
}

void GameScreen::set_on_continue(std::function<void()> callback) {
  desktop_.level_end().set_on_continue(std::move(callback));
}

void GameScreen::set_on_campaign(std::function<void()> callback) {
  desktop_.interface().set_campaign_callback(std::move(callback));
}

void GameScreen::on_activated() {
  BasicScreen::on_activated();
  desktop_.on_activated();
  // Clears the flag while reading it, so each resume answers exactly one pause made by hold().
  if (std::exchange(held_, false)) desktop_.game().resume();
}

// Not the scene behind a talk, nor a level that is won.
bool GameScreen::is_played() {
  return !desktop_.level_info().id.empty() && !desktop_.level_end().is_told();
}

// What is played stands still beneath whatever comes over it; anything else goes on.
void GameScreen::hold() {
  // Both leaving and deactivation come here; the first one pauses, and the flag makes the second
  // do nothing.
  if (held_ || !is_played()) return;
  held_ = true;
  desktop_.game().pause();
}

void GameScreen::on_deactivated() {
  hold();
  desktop_.on_deactivated();
  BasicScreen::on_deactivated();
}

void GameScreen::on_calculate(float dt) {
  const ProfileTimeMeasure section("GameScreen::on_calculate()");
  BasicScreen::on_calculate(dt);
  if (!started_) {
    started_ = true;
    return desktop_.start();
  }
  if (desktop_.enabled() && playlist().empty())
    set_playlist(desktop_.game().marking().description().music_playlist, false);
  if (is_top()) pause_when_left();
  desktop_.calculate(dt);
}

// The player may have gone to another window before the level was on top.
void GameScreen::pause_when_left() {
  const bool active = screen_system().widgets().IsApplicationActive();
  // A designer may have left for his dialog.
  const bool plays = desktop_.game().editor_mode() == logic::Game::EditorMode::play;
  // The exchange stands first so that the flag is kept up to date even when the other tests fail.
  // Only the change from active to inactive counts: active, inactive, inactive over three steps
  // asks for one pause. Because app_active_ begins as true, a window left earlier is noticed at
  // the first check.
  if (std::exchange(app_active_, active) && !active && is_played() && plays) show_pause();
}

void GameScreen::show_pause() {
  // A game that is already paused gets no pause screen on top.
  if (desktop_.game().is_paused()) return;
  screen_system().push_modal_screen(std::make_shared<GamePauseScreen>(screen_system()));
}

void GameScreen::show_game_break() {
  const auto open_options = [this] {
    screen_system().push_modal_screen(std::make_shared<OptionsScreen>(screen_system()));
  };
  const std::vector<ChoiceScreen::Choice> choices = {
      {"continue"}, {"options", open_options}, {"exit", [this] { leave(); }}};
  screen_system().push_modal_screen(std::make_shared<ChoiceScreen>(screen_system(), "menu/game-break",
                                                                   choices, ChoiceScreen::Keys{.back = 0}));
}

void GameScreen::leave() {
  close();
  if (on_exit_) on_exit_();
}

void GameScreen::on_mission_failed() {
  // The choice only closes this level; nothing here begins it anew.
  const std::vector<ChoiceScreen::Choice> choices = {{"restart", [this] { close(); }}};
  screen_system().push_modal_screen(
      std::make_shared<ChoiceScreen>(screen_system(), "menu/mission-failed", choices, ChoiceScreen::Keys{}));
  if (on_level_failed_) on_level_failed_();
  vantel::play_sound("data/sound/game/game_level_failed");
}

}  // namespace zarno::game::gui
