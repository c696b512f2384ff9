/*
 * Leads the player through the actions of a campaign's levels. start_level picks the level,
 * run_next_action opens the screen for its next action, and the screen's callbacks mark the action
 * as done and go on. When a level has no actions left, the result is recorded if it is due, and an
 * answer given in a talk starts the next available level. The quests are shared by all players, so
 * their status is fetched from the player before a lookup and stored again when the scene is over.
 */
#include "campaign_manager.h"

#include <algorithm>
#include <utility>

#include "core/config.h"
#include "gui/mini_games/mini_game_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/stories/comics_screen.h"
#include "gui/stories/quest_dialog_screen.h"
#include "gui/stories/scenario_action_screen.h"
#include "lib/exception.h"
#include "lib/log.h"
#include "lib/profiler.h"
#include "vantel/skin/skin.h"

namespace zarno::game {
namespace {

const vantel::ConfigValueReadOnly<bool> skip_dialogs("debug/@skip_dialogs", false);

// What the player's list of things seen holds besides his answers, whose ids have no space.
const std::string result_recorded = "campaign result";

std::string done_mark(const std::string& quest) {
  return quest + " done";
}

}  // namespace

CampaignManager::CampaignManager(gui::ScreenSystem& screens) : screens_(screens) {
  const ProfileTimeMeasure section("quests::init");
  quests_.load(core::config::levels_folder.value() + "/dialogs.xml");
  vantel::quests::load_quest_texts(vantel::skin().files().texts, "menu/dialogs", quests_);
  // The program may have ended between the last victory and the entry in the best results.
  client_.set_sender(&session().packets_sender());
  // Each login tries again; record_result returns early when there is nothing to enter.
  client_.subscribe<logic::GameActionId::logged_in>([this] { record_result(); });
}

void CampaignManager::start_level(InternedString id) {
  if (id.empty()) return;
  progress().set_level_id_curr(id);
  answered_ = false;
  run_next_action();
}

void CampaignManager::run_next_action() {
  const InternedString id = progress().level_id_curr();
  const auto& actions = session().campaign().level(id).actions;
  const auto index = static_cast<std::size_t>(progress().level_action_index(id));
  if (index < actions.size()) {
    // Cleared before each action, so only an answer given in the level's last action can lead
    // straight on to another level.
    answered_ = false;
    return std::visit([this](const auto& action) { run(action); }, actions[index]);
  }
  record_result();
  // Who has just answered in a talk doesn't want to look for his way.
  const auto levels = progress().available_levels();
  // start_level clears answered_, so a next level without any actions ends the chain here instead
  // of starting yet another.
  if (answered_ && !levels.empty()) start_level(levels.front());
}

// The progress is saved before the level's own save is deleted. If the program ends in between, a
// save is left over, but the finished action isn't lost.
void CampaignManager::action_done() {
  const InternedString id = progress().level_id_curr();
  progress().level_action_done(id, progress().level_action_index(id));
  session().profiles().save();
  delete_level_save();
}

void CampaignManager::finish_action() {
  action_done();
  run_next_action();
}

void CampaignManager::delete_level_save() {
  session().delete_level_save(progress().level_id_curr());
}

void CampaignManager::run(const core::LevelActionData_Dialog& dialog) {
  vantel::quests::SubQuest* const sub_quest = find_sub_quest(dialog.id);
  // A talk that is unknown, empty or switched off counts as done, so that it can't hold up the
  // campaign.
  if (!sub_quest || sub_quest->dialog.size() == 0 || skip_dialogs.value()) return finish_action();
  std::shared_ptr<gui::GameScreen> scene;
  if (!dialog.background.empty()) {
    scene = std::make_shared<gui::GameScreen>(screens_, gui::LevelInfo(dialog.background));
    // The background goes in first, so that the talk opens above it.
    screens_.push_modal_screen(scene);
  }
  const auto on_answer = [this](const std::string& id) {
    player().mark_seen(id);
    answered_ = true;
  };
  const auto screen =
      std::make_shared<gui::QuestDialogScreen>(screens_, *sub_quest, quests_events_, on_answer);
  screen->set_on_finished([this, scene] {
    if (scene) scene->close();
    // This must come before finish_action, which saves the profile and may open the next talk.
    // Looking that up calls recall_quests, which would overwrite any status not yet kept.
    keep_quests();
    finish_action();
  });
  screens_.push_modal_screen(screen);
}

void CampaignManager::run(const core::LevelActionData_ScenarioAction& scene) {
  vantel::quests::SubQuest* const sub_quest = find_sub_quest(scene.id);
  // An unknown scene is passed over like an unknown talk.
  if (!sub_quest) return finish_action();
  const auto screen =
      std::make_shared<gui::ScenarioActionScreen>(screens_, *sub_quest, quests_events_, scene.image);
  screen->set_on_finished([this] {
    keep_quests();
    finish_action();
  });
  screens_.push_modal_screen(screen);
}

void CampaignManager::run(const core::LevelActionData_MiniGame& mini_game) {
  const auto screen = gui::create_minigame_screen(screens_, mini_game.mini_game_type, mini_game.id);
  screen->set_complete_handler([this] { finish_action(); });
  screen->set_close_handler([this] { progress().level_complete(progress().level_id_curr()); });
  screens_.push_modal_screen(screen);
}

void CampaignManager::run(const core::LevelActionData_Game& game) {
  const auto screen =
      std::make_shared<gui::GameScreen>(screens_, gui::LevelInfo(progress().level_id_curr(), game.fname));
  // A victory is marked and saved at once, but the next action waits for on_continue. That is why
  // finish_action, which does both, isn't used here.
  screen->set_on_level_complete([this] { action_done(); });
  screen->set_on_level_failed([this] { delete_level_save(); });
  screen->set_on_continue([this] { run_next_action(); });
  // The screen keeps this callback, so it is captured as a plain pointer; a shared one would make
  // the screen own itself and never be freed.
  screen->set_on_campaign([this, level = screen.get()] {
    progress().level_complete(progress().level_id_curr());
    level->close();
  });
  screen->set_on_exit([this] {
    if (on_exit_) on_exit_();
  });
  // Held weakly: once the screen is gone, lock() gives null and save_level does nothing.
  level_ = screen;
  screens_.push_screen(screen);
}

void CampaignManager::save_level() {
  if (const auto level = level_.lock()) level->game_desktop().saving().save_if_running();
}

void CampaignManager::run(const core::LevelActionData_Comics& comics) {
  screens_.push_screen(std::make_shared<gui::ComicsScreen>(
      screens_, comics.images_folder, comics.fragments_skin_path, [this] { finish_action(); }));
}

vantel::quests::SubQuest* CampaignManager::find_sub_quest(const std::string& id) {
  // Another player may have been active since the last lookup, so the status is refreshed each
  // time.
  recall_quests();
  vantel::quests::Quest* const quest = quests_.quest("q");
  vantel::quests::SubQuest* const sub_quest = quest ? quest->sub_quest(id) : nullptr;
  if (!sub_quest) log_error("The campaign's dialogs have no \"" + id + "\"");
  return sub_quest;
}

// The quests are the program's; which of them are done is different for every player.
void CampaignManager::recall_quests() {
  using enum vantel::quests::QuestStatus;
  for (auto& [name, quest] : quests_.all())
    quest.status = player().seen().contains(done_mark(name)) ? done : none;
}

void CampaignManager::keep_quests() {
  for (const auto& [name, quest] : quests_.all()) {
    if (quest.status == vantel::quests::QuestStatus::done) {
      player().mark_seen(done_mark(name));
    } else {
      // Marks are also taken away, so a quest that is no longer done doesn't come back as done
      // from recall_quests.
      player().forget_seen(done_mark(name));
    }
  }
}

void CampaignManager::record_result() {
  // Nothing is entered while a chapter is unfinished, nor for a player who hasn't done any action
  // yet.
  if (progress().unfinished_chapter() || progress().level_actions_done().empty()) return;
  if (player().seen().contains(result_recorded)) return;
  const int score = progress().score(core::ScoreKind::total);
  const core::ResultEntry entry{session().profile()->name(), std::make_shared<core::GameScoreResult>(score)};
  // The program may also have ended when the entry was there, but not yet known to the player.
  const auto is_entered = [&entry](const core::ResultEntry& other) {
    return other.name == entry.name && other.result->equals(*entry.result);
  };
  if (std::ranges::none_of(session().best_results(SIZE_MAX), is_entered)) session().add_game_result(entry);
  // The mark follows the entry on purpose. If the program ends between the two, the next try finds
  // the entry and only adds the mark; in the opposite order the result could be lost.
  player().mark_seen(result_recorded);
  session().profiles().save();
}

// Marks the actions of available levels as done until the wanted level becomes available, and
// leaves that one untouched and not started. If A opens B, a call for B finishes A and returns on
// meeting B. For an id that never turns up, the levels passed on the way stay marked when it
// throws.
void CampaignManager::skip_to_level(const std::string& id) {
  // exchange reads the flag and clears it, so another round follows only if the last one marked an
  // action. Without that, an id that can't be reached would keep the loop running forever.
  for (bool is_moving = true; std::exchange(is_moving, false);) {
    for (const InternedString level : progress().available_levels()) {
      if (level.text() == id) return;
      progress().set_level_id_curr(level);
      const int count = static_cast<int>(session().campaign().level(level).actions.size());
      for (int i = progress().level_action_index(level); i < count; ++i) {
        progress().level_action_done(level, i);
        is_moving = true;
      }
    }
  }
  throw_runtime_error("Could not start level = " + id);
}

}  // namespace zarno::game
