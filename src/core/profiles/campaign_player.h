#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/campaign/campaign_progress_base.h"
#include "core/stats/level_run_stats.h"
#include "logic/game/campaign_progress_data.h"

namespace zarno::game::logic {
class Game;
}

namespace zarno::game::core {

// The two ways to play, each with saved levels of its own.
enum class PlaySlot : std::int32_t { campaign, single };

// What the player takes from one level into the next.
struct CarryValues {
  void apply_to(logic::Game& game) const;

  std::int32_t lives = 0;
  std::int32_t score = 0;
};

// A trophy in the trophy room: a shelf and a thing that can stand there.
struct TrophyId {
  using StoredAsItLies = void;
  std::int32_t slot = 0;
  std::int32_t item = 0;
  friend auto operator<=>(const TrophyId&, const TrophyId&) = default;
};

// Everything that the game keeps about one player besides his name. The rules see the campaign through him,
// so that a level goes on safely when his progress is replaced.
class CampaignPlayer : public io::Object, public logic::CampaignProgressData {
 public:
  // Names the folder of his saved levels, another one for each way to play. Once he has been logged in.
  std::string player_id() const;
  // Those of both ways to play; none when he has never been logged in.
  std::vector<std::string> all_player_ids() const;

  // The session does this for the player who is logged in. One who has never played starts the campaign.
  void bind(const CampaignBase& campaign, logic::GamePacketSender& packets_sender);
  void unbind();
  // Starts the campaign from the beginning. His saved levels must go too: see Session::start_new_campaign.
  void attach_campaign();

  // Once he has been logged in.
  CampaignProgressBase& progress() { return *progress_; }
  const CampaignProgressBase& progress() const { return *progress_; }

  PlaySlot slot() const { return slot_; }
  void set_slot(PlaySlot slot) { slot_ = slot; }
  // Whether he can choose the way to play.
  bool single_mode_open() const { return single_mode_open_; }
  void open_single_mode() { single_mode_open_ = true; }

  // Only the campaign has them.
  std::optional<CarryValues> carry_values() const;
  void set_carry_values(std::optional<CarryValues> values);
  // Of the slot that is played.
  LevelRunStats& run_record() { return slots_[slot_index()].run; }
  // When a level has failed.
  void reset_slot_state();

  // What the tutor has taught him, by the lesson's number.
  bool lesson_taught(std::size_t number) const;
  int lesson_count(std::size_t number) const;
  void set_lesson_taught(std::size_t number) { lesson(number).taught = true; }
  void inc_lesson_count(std::size_t number) { ++lesson(number).count; }

  const std::set<std::string>& seen() const { return seen_; }
  void mark_seen(const std::string& id) { seen_.insert(id); }
  void forget_seen(const std::string& id) { seen_.erase(id); }
  const std::set<TrophyId>& trophies() const { return trophies_; }
  void add_trophy(TrophyId trophy) { trophies_.insert(trophy); }

  const std::vector<logic::InventoryItem>& inventory() const override { return progress().inventory(); }
  void add_to_inventory(const std::string& name) override { progress().add_to_inventory(name); }
  bool remove_from_inventory(const std::string& name) override {
    return progress().remove_from_inventory(name);
  }
  int fouls_left() const override { return progress().fouls_left(); }

  void save(io::OStream& out) const override;
  // After a failure he is what he was.
  void load(io::IStream& in) override;
  // Makes him what he was when that was saved, but he still knows what the tutor has taught him since.
  void take_back(io::IStream& in);
  // He is the player who began the level, left it and is `now` about to go on. Gets everything that has come
  // since he left.
  void catch_up(const CampaignPlayer& now, const CampaignPlayer& left, InternedString level);

 private:
  struct SlotState {
    void save(io::OStream& out) const;
    void load(io::IStream& in);

    std::int32_t a = 0, b = 0, c = 0;
    bool d = true, e = true;
    std::vector<std::int32_t> values;
  };
  struct Slot {
    LevelRunStats run;
    SlotState state;
  };
  struct Lesson {
    void save(io::OStream& out) const;
    void load(io::IStream& in);

    bool taught = false;
    std::int32_t count = 0;
  };

  std::size_t slot_index() const { return static_cast<std::size_t>(slot_); }
  Lesson& lesson(std::size_t number);
  void read(io::IStream& in);

  const CampaignBase* campaign_ = nullptr;
  logic::GamePacketSender* packets_sender_ = nullptr;

  std::string player_id_;
  std::shared_ptr<CampaignProgressBase> progress_;
  PlaySlot slot_ = PlaySlot::campaign;
  bool single_mode_open_ = false;
  std::optional<CarryValues> carry_values_;
  std::array<Slot, 2> slots_;
  std::vector<Lesson> lessons_;
  std::set<std::string> seen_;
  std::set<TrophyId> trophies_;

  // Saved games have these, though nothing uses them.
  bool flag_a_ = true;
  LevelRunStats extra_run_;
  std::map<std::string, LevelRunStats> runs_by_key_;
  Numbers<72> block_a_;
  Numbers<24> block_b_;
  float value_c_ = 0;
  Numbers<3> block_d_;
};

}  // namespace zarno::game::core
