/*
 * Turns actions of the game into what the player meets: sounds, renderers added to the desktop,
 * modal screens, and changes to score, fouls and the tip. on_game_action picks one handler by the
 * action's id and passes over ids it has no case for. The handlers keep no state of their own;
 * they reach game, player and screens through desktop_. Answers go back either as packets through
 * the session, for a confirmed take and a score prize, or through the callbacks that an action
 * carries, on_finish and on_unlocked.
 */
#include "gui/play_field/action_reactions.h"

#include <algorithm>

#include "gui/dialogs/choice_screen.h"
#include "gui/dialogs/confirm_screen.h"
#include "gui/mini_games/mini_game_screen.h"
#include "gui/play_field/game_desktop.h"
#include "gui/play_field/renderers/effects.h"
#include "lib/log.h"
#include "lib/random.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs_data/obj_data.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

using logic::GameActionId;
using vantel::common_skin;
using vantel::play_sound;

const std::string sounds = "data/sound/game/";

}  // namespace

void ActionReactions::on_game_action(const logic::GameAction& action) {
  using enum GameActionId;
  switch (action.id()) {
    case level_time_mark:
      return count_time();
    case lost_life_restored:
      return on_lost_life();
    case GameActionId::animation: {
      const auto& played = *action.as<GameActionId::animation>();
      if (auto renderer = make_animation_renderer(desktop_, played.animation, played.position, played.time))
        desktop_.add_renderer(std::move(renderer));
      return;
    }
    case light_source_change:
      play_sound(sounds + "light_source_changed");
      return;
    case foul:
      return on_foul();
    case run_mini_game:
      return on_run_mini_game(*action.as<run_mini_game>());
    case take_obj:
      return on_take_obj(*action.as<take_obj>());
    case dyn_obj_unlock:
      return on_dyn_obj_unlock(*action.as<dyn_obj_unlock>());
    case dyn_obj_state_changed:
      return on_dyn_obj_state_changed(*action.as<dyn_obj_state_changed>());
    case compound_obj_changed:
      play_sound(sounds + "compound_obj_changed");
      return;
    case bad_click:
      play_sound(sounds + "bad_click");
      // Ghosts come again and again until the player calms down.
      action.as<bad_click>()->reset_on_foul = desktop_.session().foul().fouls_type != core::FoulsType::ghosts;
      return;
    case bonus_task_complete:
      return on_bonus_task_complete(action.as<bonus_task_complete>()->score_prize);
    case bonus_task_failed:
      return on_bonus_task_failed();
    case confirm_take:
      return ask_whether_to_take();
    default:
      return;
  }
}

// The level's whole play time is handed over, not the part since the last call; no difference is
// taken here.
void ActionReactions::count_time() {
  desktop_.player().run_record().add_time_since_mark(desktop_.game().play_time());
}

void ActionReactions::on_lost_life() {
  ScreenSystem& screens = desktop_.screen_system();
  const std::vector<ChoiceScreen::Choice> choices = {{"continue"}};
  screens.push_modal_screen(
      std::make_shared<ChoiceScreen>(screens, "menu/lose-life", choices, ChoiceScreen::Keys{0, 0}));
}

void ActionReactions::ask_whether_to_take() {
  ScreenSystem& screens = desktop_.screen_system();
  const auto question = std::make_shared<ConfirmScreen>(screens, "menu/ConfirmTakeObjScreen");
  // A refusal is sent as well as a consent, so the game hears of either. The lambda keeps `this`,
  // so these reactions must live as long as the question screen can still answer.
  const auto answer = [this](bool take) {
    logic::GameActionData_Bool data{take};
    desktop_.session().packets_sender().send<GameActionId::take_confirmed>(data);
  };
  question->set_notify([answer] { answer(true); });
  question->set_on_cancel([answer] { answer(false); });
  screens.push_modal_screen(question);
}

// What a foul costs depends on the session's foul type. The breaks leave only the switch, so the
// sound at the end is heard even when nothing was taken.
void ActionReactions::on_foul() {
  core::CampaignProgressBase& progress = desktop_.player().progress();
  const core::Foul& foul = desktop_.session().foul();
  switch (foul.fouls_type) {
    case core::FoulsType::empty:
      break;
    case core::FoulsType::ghosts:
      // With no fouls left neither the count nor the ghosts change, so the count isn't driven
      // below zero here.
      if (progress.fouls_left() <= 0) break;
      progress.remove_fouls_left(1);
      desktop_.ghosts().release_one();
      break;
    case core::FoulsType::score:
      // The penalty is reckoned from the level score before it is lowered. The check below reads
      // the new score, so a foul that leaves exactly 0 fails the mission.
      progress.dec_score(foul.score_penalty(progress.score(core::ScoreKind::level)), core::ScoreEvent::foul);
      if (progress.score(core::ScoreKind::level) == 0) desktop_.game().mission().set_failed();
      break;
    case core::FoulsType::cursor_hide:
      desktop_.cursor().hide(foul.cursor_hide_time);
      break;
  }
  play_sound(sounds + "foul");
}

void ActionReactions::on_run_mini_game(const logic::GameActionRunMiniGame& action) {
  const auto screen = create_minigame_screen(desktop_.screen_system(), action.type, action.id);
  // Both handlers hold their own copy of on_finish, so it can still be called when the action
  // itself is gone.
  screen->set_complete_handler([finish = action.on_finish] { finish(true); });
  screen->set_close_handler([finish = action.on_finish] { finish(false); });
  desktop_.screen_system().push_modal_screen(screen);
}

void ActionReactions::on_take_obj(const logic::GameActionTakeObj& action) {
  // The prize is paid for an object that has a renderer, even if no effect could be made from it.
  // Without a renderer the sound and the tip charge still follow.
  if (const ObjRenderer* const renderer = desktop_.renderer_of(action.obj)) {
    if (auto effect = make_take_obj_renderer(desktop_.game(), *renderer))
      desktop_.add_renderer(std::move(effect));
    pay(action.obj);
  }
  play_sound(sounds + (action.item ? "take_obj_to_inventory" : "take_obj"));
  const auto presentation = action.obj.presentation_data();
  if (ZARNO_EXPECT(presentation)) desktop_.game().add_tip_charge(presentation->tip_progress);
}

void ActionReactions::pay(const logic::MaterialObj& obj) {
  const std::vector<core::ScoreGroup>& groups = desktop_.session().campaign().score_groups();
  const int group = obj.placement().score_group;
  if (group < 0 || group >= static_cast<int>(groups.size())) return;
  const auto [low, high] = groups[static_cast<std::size_t>(group)];
  logic::GameActionData_TakeObjScorePrize prize{.score = low};
  // With low 10 and high 15 the remainder is at most 4, so 14 is the most that is paid; high
  // itself isn't reached. Equal bounds skip the draw, which would otherwise divide by zero.
  if (high > low) prize.score += random_number() % (high - low);
  if (prize.score <= 0) return;
  desktop_.session().packets_sender().send<GameActionId::take_obj_score_prize>(prize);
  if (prize.show) desktop_.add_renderer(make_purse_renderer(desktop_, prize.score));
}

void ActionReactions::on_dyn_obj_unlock(const logic::GameActionDynObjUnlock& action) {
  const ObjRenderer* const renderer = desktop_.renderer_of(action.obj);
  // Either the effect is given on_unlocked, or it is called right here. In the second case no
  // sound is played.
  auto effect = renderer ? make_open_obj_renderer(desktop_.game(), *renderer, action.on_unlocked) : nullptr;
  // What isn't seen opens at once.
  if (!effect) return action.on_unlocked();
  desktop_.add_renderer(std::move(effect));
  play_sound(sounds + "dyn_obj_unlock");
}

void ActionReactions::on_dyn_obj_state_changed(const logic::GameActionData_DynObj& action) {
  const auto obj = action.obj.lock();
  const auto data = obj ? std::dynamic_pointer_cast<const logic::DynamicObjData>(obj->obj_data()) : nullptr;
  if (!data || data->change_state_sound.empty()) return;
  const int count = static_cast<int>(obj->states().size());
  // The sound belongs to the state before the present one, counted in a circle. With 4 states,
  // index 2 gives 1, and index 0 gives (0 + 3) % 4 = 3; adding count keeps the remainder from
  // going negative.
  const int left_state = (obj->state_index() + count - 1) % count;
  play_sound(sounds + data->change_state_sound + "_" + std::to_string(left_state));
}

void ActionReactions::on_bonus_task_complete(int prize) {
  desktop_.player().progress().inc_score(prize, core::ScoreEvent::bonus_task);
  desktop_.add_renderer(make_pop_up_score(prize, desktop_.interface().bonus_task_rect().center()));
  play_sound(sounds + "BonusTask/success");
}

void ActionReactions::on_bonus_task_failed() {
  const std::string words = "menu/game/interface/BonusTask/fail";
  const auto [x, y] = desktop_.interface().bonus_task_rect().center();
  // The key of the text is also the start of the key of its font, so the two have to be renamed
  // together.
  desktop_.add_renderer(make_text_renderer({vantel::skin().text(words)},
                                           {static_cast<float>(x), static_cast<float>(y)},
                                           common_skin().text_font(words + "/font"),
                                           common_skin().color("menu/game/text_colors/bonus_task_fail")));
  play_sound(sounds + "BonusTask/fail");
}

}  // namespace zarno::game::gui
