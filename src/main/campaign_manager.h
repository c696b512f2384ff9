#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/campaign/campaign_progress_base.h"
#include "core/quests/quests.h"
#include "gui/screens/screen_system.h"
#include "logic/game/game_packet_client.h"

namespace zarno::game::gui {
class GameScreen;
}

namespace zarno::game {

// Plays what happens in the campaign's levels, one action after the other: talks, scenes, comics, mini games
// and the search itself. It never remembers what comes next but asks the player's progress, which is saved
// after every action, so he goes on there whenever he comes back.
class CampaignManager {
 public:
  // The screens must live longer.
  explicit CampaignManager(gui::ScreenSystem& screens);

  // From the action on that the player has got to. Nothing happens without an id.
  void start_level(InternedString id);
  // The player leaves a level for the main menu.
  void set_on_exit(std::function<void()> callback) { on_exit_ = std::move(callback); }

  // The level that is being played, if there is one.
  void save_level();

  // For designers: as if everything had been played that comes before the level. Throws when nothing leads
  // there.
  void skip_to_level(const std::string& id);

 private:
  core::Session& session() { return screens_.session(); }
  core::CampaignPlayer& player() { return *session().player(); }
  core::CampaignProgressBase& progress() { return player().progress(); }

  void run_next_action();
  void run(const core::LevelActionData_Dialog& dialog);
  void run(const core::LevelActionData_ScenarioAction& scene);
  void run(const core::LevelActionData_MiniGame& mini_game);
  void run(const core::LevelActionData_Game& game);
  void run(const core::LevelActionData_Comics& comics);

  void action_done();
  void finish_action();
  void delete_level_save();
  // Null when the campaign's dialogs lack it.
  vantel::quests::SubQuest* find_sub_quest(const std::string& id);
  void recall_quests();
  void keep_quests();
  void record_result();

  gui::ScreenSystem& screens_;
  std::function<void()> on_exit_;
  vantel::quests::Quests quests_;
  vantel::quests::QuestsEvents quests_events_;
  logic::GamePacketClient client_;
  std::weak_ptr<gui::GameScreen> level_;  // the last one that was played
  bool answered_ = false;                 // in the last action
};

}  // namespace zarno::game
