/*
 * Takes a level from its outcome to what the player gets and sees. update() polls the mission: a
 * victory goes through win() and then tell(), in the same step if nothing holds it up, while a
 * failure goes to fail() once no ghosts are present. stage_ lets each happen once until reset().
 * settle() does what is left when the player leaves between the outcome and its handling.
 */
#include "gui/play_field/level_end.h"

#include <numeric>

#include "gui/level_end/level_complete_screen.h"
#include "gui/level_end/scaling_game_screen.h"
#include "gui/play_field/game_desktop.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {

using core::ScoreEvent;
using core::ScoreKind;
using logic::GameActionId;

void LevelEnd::reset() {
  stage_ = Stage::playing;
  rows_.clear();
  result_.reset();
}

void LevelEnd::update() {
  const logic::Mission::State state = desktop_.game().mission().state();
  if (state == logic::Mission::State::complete) {
    if (stage_ == Stage::playing) win();
    if (stage_ == Stage::won) tell();
  } else if (state == logic::Mission::State::failed && stage_ == Stage::playing &&
             !desktop_.ghosts().present()) {
    fail();
  }
}

// Everything that the victory brings is credited and saved at once, whatever happens to the program before
// the player is told of it.
void LevelEnd::win() {
  stage_ = Stage::won;
  const logic::Game& game = desktop_.game();
  core::CampaignPlayer& player = desktop_.player();
  player.set_carry_values(core::CarryValues{game.lives(), game.score()});

  const auto credit = [&](const char* name, int amount, ScoreEvent event) {
    rows_.push_back(
        {vantel::skin().text(std::string("menu/LevelCompleteScreen/table_bonuses/") + name), amount});
    player.progress().inc_score(amount, event);
  };
  credit("level_complete", game.marking().description().prize, ScoreEvent::level_complete_prize);
  logic::GamePacketSender& sender = desktop_.session().packets_sender();
  logic::GameActionData_BonusGoodClicks good_clicks;
  sender.send<GameActionId::get_bonus_good_clicks>(good_clicks);
  if (good_clicks.prize != 0) credit("BonusGoodClicks", good_clicks.prize, ScoreEvent::bonus_good_clicks);
  logic::GameActionData_BonusWithoutTips without_tips;
  sender.send<GameActionId::get_bonus_without_tips>(without_tips);
  if (without_tips.prize != 0) credit("BonusWithoutTips", without_tips.prize, ScoreEvent::bonus_without_tips);

  // Comes before the save, so that what the callback changes in the profiles is saved too. The
  // level's own save goes last: a program killed in between has already written the victory.
  if (on_level_complete_) on_level_complete_();
  desktop_.session().profiles().save();
  desktop_.session().delete_level_save(desktop_.level_info().id);
  add_result();
}

// Again when the last coins have come in.
void LevelEnd::add_result() {
  core::Session& session = desktop_.session();
  const int score = desktop_.player().progress().score(ScoreKind::level);
  // win(), tell() and settle() all come here; if no coins came in between, the score is the same
  // and the result stands.
  if (result_ && result_->score() == score) return;
  const auto before = result_;
  result_ = std::make_shared<core::ScoreLevelResult>(InternedString(session.profile()->name()),
                                                     desktop_.level_info().id, score);
  session.results_manager().add(result_, before);
  session.profiles().save();
}

void LevelEnd::tell() {
  // Coins may still be on their way.
  logic::GameActionData_Bool may_end{true};
  // The value starts as true, so the end waits only if an answer sets it to false. The stage is
  // then still won, and update() asks again in the next step.
  desktop_.session().packets_sender().send<GameActionId::level_may_end>(may_end);
  if (!may_end.value) return;
  stage_ = Stage::told;
  add_result();
  const int prizes = std::accumulate(rows_.begin(), rows_.end(), 0,
                                     [](int sum, const BonusRow& row) { return sum + row.amount; });
  ScreenSystem& screens = desktop_.screen_system();
  // With a total of 1500 and rows of 300 and 100, score_before is 1100; it takes in the coins that
  // came after the victory.
  const LevelCompleteScreen::Result result{.score_before = result_->score() - prizes,
                                           .rows = rows_,
                                           .total = result_->score(),
                                           .place = screens.session().results_manager().rank_of(result_) + 1};
  screens.push_modal_screen(
      std::make_shared<LevelCompleteScreen>(screens, desktop_, result, [this] { go_on(); }));
  vantel::play_random_variant("data/sound/game/game_level_complete");
  screens.music_player().stop_current();
}

void LevelEnd::settle() {
  if (stage_ == Stage::won) add_result();
  const bool has_failed =
      desktop_.is_prepared() && desktop_.game().mission().state() == logic::Mission::State::failed;
  // A loss that still waits for ghosts to go hasn't been through fail(), so the player is put back
  // here. In the stage failed that has been done already.
  if (stage_ == Stage::playing && has_failed) desktop_.saving().restore_restart_point();
}

void LevelEnd::go_on() {
  ScreenSystem& screens = desktop_.screen_system();
  // The callback is copied and the transition made before the screen closes; after close() only
  // locals are used, so nothing below needs this object.
  const auto on_continue = on_continue_;
  const bool scales = desktop_.game().play_params().play_mode != logic::PlayMode::search_differences &&
                      vantel::common_skin().value_exist("menu/ScalingGameScreen", "background_fname");
  const auto transition =
      scales ? std::make_shared<ScalingGameScreen>(screens, desktop_, on_continue) : nullptr;
  desktop_.own_screen().close();
  if (transition) {
    screens.push_screen(transition);
  } else if (on_continue) {
    on_continue();
  }
}

void LevelEnd::fail() {
  stage_ = Stage::failed;
  desktop_.player().set_carry_values({});
  desktop_.player().reset_slot_state();
  // What is still in the air pays before everything is taken back, not after.
  desktop_.renderers().clear_effects();
  desktop_.saving().restore_restart_point();
  if (on_mission_failed_) on_mission_failed_();
}

void LevelEnd::take_back() {
  desktop_.session().results_manager().remove(result_);
  // With the old result kept, add_result() would return early at an equal score and not add it
  // again.
  result_.reset();
}

}  // namespace zarno::game::gui
