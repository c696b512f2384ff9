#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/campaign/campaign_base.h"
#include "core/profiles/campaign_player.h"
#include "core/profiles/profiles_list.h"
#include "core/results/results_manager.h"
#include "core/session/foul.h"
#include "logic/game/game_packet_sender.h"
#include "logic/objs_data/objs_data_reader.h"

namespace zarno::game::core {

// Everything that outlives a level: who plays, the campaign, the best results, the catalogue of objects, and
// the sender through which rules, progress and screens talk. There is one while the program runs.
class Session {
 public:
  // The profiles must live longer. The folder is the player's own, ending with a separator. Throws when there
  // is no campaign.
  Session(ProfilesList& profiles, const std::string& user_folder);
  // Saves the statistics.
  ~Session();
  Session(const Session&) = delete;
  Session& operator=(const Session&) = delete;

  ProfilesList& profiles() { return profiles_; }
  const CampaignBase& campaign() const { return *campaign_; }
  logic::GamePacketSender& packets_sender() { return packets_sender_; }
  logic::ObjsDataReader& objs_data_reader() { return objs_data_reader_; }
  ResultsManager& results_manager() { return results_manager_; }
  const Foul& foul() const { return foul_; }

  // Sends `logging_out` for the player before, then `logged_in`. Null logs out.
  void log_in(const std::shared_ptr<Profile>& profile);
  void log_out() { log_in(nullptr); }
  bool logged_in() const { return profile_ != nullptr; }
  const std::shared_ptr<Profile>& profile() const { return profile_; }
  // Null when nobody is logged in; else he has a campaign progress.
  std::shared_ptr<CampaignPlayer> player() const;
  // Who was logged in last, in this run of the program or the one before.
  static std::string last_profile_name();

  // With all that was saved for him but his best results.
  void remove_player(std::shared_ptr<Profile> profile);

  // For the player who is logged in. His saved levels go with the old progress.
  void start_new_campaign();

  // The places of his saved levels.
  std::string profile_dir() const;
  std::string level_save_path(InternedString level_id) const;
  std::string restart_path(InternedString level_id) const;
  bool level_save_exists(InternedString level_id) const;
  void delete_level_save(InternedString level_id) const;

  // The best results of the whole game.
  int add_game_result(const ResultEntry& entry);
  std::vector<ResultEntry> best_results(std::size_t max_count) const;
  // Those that the skin has for a game that nobody has played yet.
  void load_default_best_results();
  void clear_results() { results_manager_.clear(); }

 private:
  void greet();
  std::string saves_folder(const std::string& player_id) const {
    return user_folder_ + "saves/autosave/" + player_id;
  }

  ProfilesList& profiles_;
  std::string user_folder_;
  std::shared_ptr<Profile> profile_;
  std::unique_ptr<const CampaignBase> campaign_;
  logic::ObjsDataReader objs_data_reader_;
  logic::GamePacketSender packets_sender_;
  Foul foul_;
  ResultsManager results_manager_;

  // Saved statistics; nothing counts them yet.
  LevelRunStats stats_;
  std::map<std::string, LevelRunStats> stats_by_key_;
  SavedFile stats_file_;
};

}  // namespace zarno::game::core
