#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/campaign/campaign_base.h"
#include "lib/io/object.h"
#include "logic/game/campaign_progress_data.h"

namespace zarno::game::logic {
class GamePacketSender;
}

namespace zarno::game::core {

enum class ScoreKind {
  level,    // earned in the current level
  balance,  // what the player can spend
  total,    // what he has earned; trophies don't lower it
};

enum class ScoreEvent {
  // For inc_score.
  level_complete_prize,
  bonus_good_clicks,
  bonus_without_tips,
  bonus_task,
  coin,
  // For dec_score.
  foul,
  tip_purchase,
  trophy_purchase,
};

// How far the player is in one level.
struct LevelProgressRecord {
  LevelProgressRecord();
  void save(io::OStream& out) const;
  void load(io::IStream& in);

  bool complete = false;
  std::int32_t action_index = 0;  // of the next action
  std::int32_t score;
  float time = 0;  // seconds
};

struct LevelActionDone {
  void save(io::OStream& out) const;
  void load(io::IStream& in);

  InternedString level_id;
  std::int32_t action_index = 0;
};

// A player's way through the campaign: the levels he has done and may play next, what he carries, and the
// score, which is the game's money. Without a campaign of its kind it offers no levels and records none.
//
// To play a level: make it the current one, play its actions from `level_action_index` on, tell of each with
// `level_action_done`; `level_complete` ends the stay in the level, done or not.
class CampaignProgressBase : public io::Object {
 public:
  // Starts the campaign.
  void init(const CampaignBase& campaign, logic::GamePacketSender& packets_sender);
  // Goes on with it. What the progress knows of levels that are gone is dropped.
  void bind(const CampaignBase& campaign, logic::GamePacketSender& packets_sender);
  void unbind();

  // The first chapter that isn't done; null when all are.
  const ChapterDescriptor* unfinished_chapter() const;
  // What the player can choose from now.
  virtual std::vector<InternedString> available_levels() = 0;

  InternedString level_id_curr() const { return level_id_curr_; }  // empty between levels
  void set_level_id_curr(InternedString id) { level_id_curr_ = id; }
  int level_action_index(InternedString id) const { return level_record(id).action_index; }
  // The last one of the last level sends `campaign_complete`.
  void level_action_done(InternedString id, int action_index);
  void level_complete(InternedString id);
  // A new one when the campaign has no such level.
  LevelProgressRecord level_record(InternedString id) const;
  const std::vector<LevelActionDone>& level_actions_done() const { return level_actions_done_; }

  float play_time() const { return play_time_; }  // seconds
  void add_play_time(float dt);

  int score(ScoreKind kind) const;
  void inc_score(int amount, ScoreEvent event);
  void dec_score(int amount, ScoreEvent event);

  const std::vector<logic::InventoryItem>& inventory() const { return inventory_; }
  void add_to_inventory(const std::string& name);
  bool remove_from_inventory(const std::string& name);

  int fouls_left() const { return fouls_left_; }
  void add_fouls_left(int amount) { fouls_left_ += amount; }
  void remove_fouls_left(int amount) { fouls_left_ -= amount; }
  // Every level starts with the campaign's number of fouls; one that was saved goes on with the rest.
  void refill_fouls();

  // Saved with the campaign; so far nothing counts with it.
  int counter_a() const { return counter_a_; }
  void add_counter_a(int amount) { counter_a_ += amount; }
  void remove_counter_a(int amount) { counter_a_ -= amount; }

  // See CampaignPlayer::catch_up.
  void catch_up(const CampaignProgressBase& now, const CampaignProgressBase& left, InternedString level);

  void save(io::OStream& out) const override;
  void load(io::IStream& in) override;

 protected:
  virtual bool is_for(const CampaignBase& campaign) const = 0;
  const std::vector<ChapterDescriptor>& chapters() const;
  bool is_finished(const LevelDescriptor& level) const;

 private:
  // Null when the campaign has no such level.
  const LevelProgressRecord* find_record(InternedString id) const;
  LevelProgressRecord* find_record(InternedString id);
  void change_score(int change);

  const CampaignBase* campaign_ = nullptr;
  logic::GamePacketSender* packets_sender_ = nullptr;

  InternedString level_id_curr_;
  float play_time_ = 0;
  std::vector<logic::InventoryItem> inventory_;
  std::int32_t counter_a_ = 0;
  std::int32_t fouls_left_ = 0;
  std::int32_t score_balance_ = 0;
  std::int32_t score_total_ = 0;
  std::vector<LevelActionDone> level_actions_done_;
  std::vector<std::vector<LevelProgressRecord>>
      records_;  // by chapter and level; all the campaign's, if not more
};

}  // namespace zarno::game::core
