/*
 * Shows one mini game, hands it the player's input and sends packets about its progress and its
 * end. Each step ticks the game and adapts the cursor, then either counts the time since the
 * victory or updates the tutor. While another screen lies over an unfinished game, the game is
 * locked. A victory leads through a short delay to a notice, whose button closes the screen and
 * calls on_complete_; leaving before that calls on_close_ instead.
 */
#include "gui/mini_games/mini_game_screen.h"

#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/game_pause_screen.h"
#include "gui/mini_games/gears/gears.h"
#include "gui/mini_games/rotamo/rotamo.h"
#include "gui/screens/image_corners.h"
#include "gui/tutor/lessons.h"
#include "lib/profiler.h"
#include "logic/config.h"
#include "platform/files.h"
#include "platform/keys.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {

using logic::CursorKind;
using logic::GameActionId;
using vantel::skin;

namespace {

const std::string close_button = "menu/game/interface/close_dyn_obj";

// For so many seconds the player enjoys what he has done before he is told so.
constexpr float time_to_enjoy = 2;

}  // namespace

MiniGameScreen::MiniGameScreen(ScreenSystem& screens, const MiniGamesFile& file, const std::string& type,
                               const std::string& id)
    : BasicScreen(screens, file.skin_path(id)),
      type_(type),
      game_(file.create_game(
          type, id,
          {.cursor =
               [this] {
                 // The game counts from this screen's corner: with the screen at (100, 50), a
                 // cursor at (500, 300) is at (400, 250) for it.
                 const auto [x, y] = control().position();
                 return screen_system().input_router().cursor_position() - math::Vector2<int>{x, y};
               },
           .on_progress = [this] { tell_progress(); }})),
      background_(skin().image_ptr(skin().string(file.skin_path(id), "background"), true)),
      frame_(skin().image_ptr("data/gui/backgrounds/dyn_obj_frame", true)),
      close_button_(control(), close_button),
      input_control_(control()),
      tutor_(*this, mini_game_lessons(*this)) {
  // update_progress() relies on this: progress_ exists only when the game is a Rotamo.
  if (type == "rotamo") progress_.emplace(file.skin_path(id) + "/progress");
  set_playlist(playlist(), true);
  // The skin's x is the gap to the right edge. With a width of 1024, a button of 40 and a gap of
  // 10, the button stands at 974.
  const auto [x, y] = skin().offset(close_button);
  close_button_.set_position({dimensions().width - close_button_.dimensions().width - x, y});
  close_button_.set_callback([this] { leave(); });
  listen_to_player();
}

// What the player does

void MiniGameScreen::listen_to_player() {
  // Whether the game is complete is asked at each press, not when the handlers are set. The call
  // through the member pointer is virtual, so it reaches the game's own override.
  const auto pass_on = [this](void (vantel::MiniGameBase::*action)()) {
    return [this, action] {
      if (!game_->is_complete()) (*game_.*action)();
    };
  };
  input_control_.on_select_press = pass_on(&vantel::MiniGameBase::on_select_press);
  input_control_.on_select_release = pass_on(&vantel::MiniGameBase::on_select_release);
  input_control_.on_context_press = pass_on(&vantel::MiniGameBase::on_context_press);
  input_control_.on_context_release = pass_on(&vantel::MiniGameBase::on_context_release);
  input_control_.on_key_press = [this](int key) { on_key(key); };
}

void MiniGameScreen::on_key(int key) {
  if (key == platform::key::space && !game_->is_complete()) show_pause();
  if (!logic::config::cheating.value()) return;
  // Skips the wait and doesn't ask whether the game is won.
  if (key == 'C') complete();
  auto* const gears = dynamic_cast<gears::Gears*>(game_.get());
  if (!gears) return;
  if (key == 'E') gears->set_mode(gears::Gears::Mode::edit);
  if (key == 'P') gears->set_mode(gears::Gears::Mode::play);
  if (key == 'G') gears->toggle_outlines();
  if (key == 'S') platform::replace_file("gears_points.xml", gears->points_xml());
}

void MiniGameScreen::tell_progress() {
  logic::GamePacketSender& sender = screen_system().session().packets_sender();
  if (type_ == "gears") sender.send<GameActionId::gears_notice>();
  if (type_ == "puzzle") sender.send<GameActionId::puzzle_notice>();
  if (type_ == "pipe") sender.send<GameActionId::pipe_notice>();
  if (type_ == "rotamo") sender.send<GameActionId::rotamo_notice>();
}

void MiniGameScreen::leave() {
  // Once the delay has begun, the notice is on its way, and on_close_ must not run as well as
  // on_complete_.
  if (enjoyed_ > 0) return;  // he has won
  close();
  if (on_close_) on_close_();
}

// What lies over it

void MiniGameScreen::on_activated() {
  BasicScreen::on_activated();
  if (game_->locked()) game_->unlock();
  // Forgets the last hint, since on_deactivated() selected the pointer; otherwise update_cursor()
  // would see no change and leave it so.
  cursor_hint_.reset();
}

// Under whatever lies over it the game stands still; one that is won goes on behind its notice. The player
// lets go of what he holds: he may do so where the game doesn't hear it.
void MiniGameScreen::on_deactivated() {
  if (!game_->is_complete()) {
    game_->on_select_release();
    game_->lock();
  }
  screen_system().cursor_manager().select_cursor(CursorKind::pointer);
  BasicScreen::on_deactivated();
}

void MiniGameScreen::show_pause() {
  screen_system().push_modal_screen(std::make_shared<GamePauseScreen>(screen_system()));
}

// The step

void MiniGameScreen::on_calculate(float dt) {
  const ProfileTimeMeasure section("MiniGameScreen::on_calculate()");
  BasicScreen::on_calculate(dt);
  // Stands before the test for the lock, so play time also grows while the game is locked.
  if (const auto player = screen_system().session().player()) player->progress().add_play_time(dt);
  if (game_->locked()) return;

  const bool active = screen_system().widgets().IsApplicationActive();
  // exchange gives the state of the last step, so the pause comes once, in the step in which the
  // application loses its focus.
  if (std::exchange(app_active_, active) && !active && !game_->is_complete()) return show_pause();
  game_->tick(dt);
  if (progress_) update_progress(dt);
  // After the tick, in which the game sets its hint.
  update_cursor();
  if (game_->is_complete()) return enjoy(dt);
  tutor_.update();
}

void MiniGameScreen::enjoy(float dt) {
  // Under the notice this screen isn't on top, so the time stands still and complete() isn't
  // called again. A progress bar must fill up before the time begins to count.
  if (!is_top() || (progress_ && !progress_->full()) || logic::config::disable_auto_mission_complete.value())
    return;
  enjoyed_ += dt;
  if (enjoyed_ >= time_to_enjoy) complete();
}

void MiniGameScreen::update_progress(float dt) {
  auto& rotamo = dynamic_cast<rotamo::Rotamo&>(*game_);
  // Divided as floats: 15 of 60 is 0.25, where integers would give 0 until the goal is reached.
  progress_->update(dt,
                    static_cast<float>(rotamo.consumed_count()) / static_cast<float>(rotamo.settings().goal));
  if (rotamo.is_complete() || !rotamo.needs_shuffle()) return;
  // The board is shuffled only when the player agrees. Until then the question covers this screen
  // and the game is locked, so later steps don't ask again.
  const std::vector<ChoiceScreen::Choice> choices = {{"ok", [&rotamo] { rotamo.reshuffle(); }}};
  screen_system().push_modal_screen(std::make_shared<ChoiceScreen>(
      screen_system(), "menu/rotamo_need_shuffle", choices, ChoiceScreen::Keys{0, 0}));
}

void MiniGameScreen::update_cursor() {
  const vantel::CursorHint hint = game_->is_complete() ? vantel::CursorHint::none : game_->cursor_hint();
  if (hint == cursor_hint_) return;
  cursor_hint_ = hint;
  // Indexed by the hint's value, so the entries must keep the order of CursorHint, and a new hint
  // needs its own entry.
  static constexpr std::array kinds{CursorKind::pointer, CursorKind::hand, CursorKind::dragging,
                                    CursorKind::attach};
  screen_system().cursor_manager().select_cursor(kinds[static_cast<std::size_t>(hint)]);
}

void MiniGameScreen::complete() {
  // Sent as the notice appears, without waiting for the player to press its button.
  screen_system().session().packets_sender().send<GameActionId::mini_game_complete>();
  const auto go_on = [this] {
    close();
    if (on_complete_) on_complete_();
  };
  const std::vector<ChoiceScreen::Choice> choices = {{"continue", go_on}};
  const auto notice = std::make_shared<ChoiceScreen>(screen_system(), "menu/MiniGameCompleteScreen", choices,
                                                     ChoiceScreen::Keys{});
  notice->set_words(type_ == "puzzle" ? "menu/ObjectComplete" : "menu/LockOpen");
  screen_system().push_modal_screen(notice);
  vantel::play_sound("data/sound/game/mini_game_complete");
}

void MiniGameScreen::on_screen_control_draw(Plim::Graphics& graphics) {
  const ProfileTimeMeasure section("MiniGameScreen::on_screen_control_draw()");
  if (background_) graphics.PasteImage(*background_, 0, 0);
  // Over the background, but under the progress bar and the frame's corners.
  game_->draw(graphics);
  if (progress_) progress_->draw(graphics);
  if (frame_) draw_image_corners(graphics, *frame_, {0, 0, dimensions().width, dimensions().height});
}

std::shared_ptr<MiniGameScreen> create_minigame_screen(ScreenSystem& screens, const std::string& type,
                                                       const std::string& id) {
  // The file is a temporary that ends with this statement, so the screen may use it in its
  // constructor but must not keep a reference to it.
  return std::make_shared<MiniGameScreen>(screens, MiniGamesFile(), type, id);
}

}  // namespace zarno::game::gui
