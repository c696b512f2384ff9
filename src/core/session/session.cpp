/*
 * Ties the logged-in profile to the campaign, the packet sender and the files in the user's
 * folder. log_in does the switching: it unbinds the old player, puts in the new profile and hands
 * over to greet, which gives a profile without a CampaignPlayer a new one and binds it. The paths
 * of saved levels come from that player's id, so they need somebody logged in. The statistics are
 * read in the constructor and written in the destructor.
 */
#include "core/session/session.h"

#include "core/config.h"
#include "core/session/skin_images.h"
#include "lib/config/config_store.h"
#include "lib/log.h"
#include "platform/files.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"

namespace zarno::game::core {
namespace {

constexpr const char* last_logged_key = "profiles/@last_logged";
constexpr const char* results_key = "{6E0C3B52-94D1-4B7E-8A35-D2F1C07B9E48}";  // of the whole game's table
constexpr std::size_t results_capacity = 10;

LogRecord log_record() {
  // Made at the first call and kept for the later ones.
  static LogChannel channel("Core.Session_Impl_");
  return channel.record();
}

}  // namespace

Session::Session(ProfilesList& profiles, const std::string& user_folder)
    : profiles_(profiles),
      user_folder_(user_folder),
      campaign_(read_campaign(config::levels_folder.value() + "/campaign.xml")),
      objs_data_reader_(std::make_unique<SkinImages>()),
      results_manager_(user_folder + "saves/results.bin", results_capacity),
      stats_file_(
          user_folder + "saves/stats.dat",
          [this](io::IStream& in) {
            in.read_u8();  // a version of the file, then one of what it holds
            in.read_u8();
            in >> stats_ >> stats_by_key_;
          },
          [this](io::OStream& out) { out.write_u8(0).write_u8(0) << stats_ << stats_by_key_; }) {
  stats_file_.load();
}

Session::~Session() {
  stats_file_.save();
  // The profile is shared and can outlive the session, but the campaign and the sender that its
  // player is bound to can't.
  if (profile_) player()->unbind();
}

void Session::log_in(const std::shared_ptr<Profile>& profile) {
  // Logging in the same profile again sends nothing and only reads the foul anew.
  if (profile != profile_) {
    if (profile_) {
      // Sent while profile_ is still the old one, so that whoever hears it gets the leaving player
      // from player().
      packets_sender_.send<logic::GameActionId::logging_out>();
      player()->unbind();
    }
    profile_ = profile;
    log_record() << (profile_ ? profile_->name() + " plays." : "Nobody plays.");
    if (profile_) greet();
  }
  foul_ = Foul::read();
}

void Session::greet() {
  vantel::user_config().set(last_logged_key, profile_->name());
  // Null here means that the profile has no CampaignPlayer yet; once the property is set, player()
  // finds the new one.
  const bool is_new = !player();
  if (is_new) profile_->set_property(std::make_shared<CampaignPlayer>());
  player()->bind(*campaign_, packets_sender_);
  if (is_new) profiles_.save();
  packets_sender_.send<logic::GameActionId::logged_in>();
}

std::shared_ptr<CampaignPlayer> Session::player() const {
  return profile_ ? profile_->property<CampaignPlayer>() : nullptr;
}

std::string Session::last_profile_name() {
  return vantel::user_config().get<std::string>(last_logged_key);
}

// Taken by value: log_out resets profile_, and a reference to that member would be null in the
// lines below.
void Session::remove_player(std::shared_ptr<Profile> profile) {
  if (profile == profile_) log_out();
  if (const auto campaign_player = profile->property<CampaignPlayer>()) {
    // One player can have several ids, each with a folder of its own.
    for (const std::string& id : campaign_player->all_player_ids())
      platform::delete_folder_tree(saves_folder(id));
  }
  profiles_.remove_at(profiles_.index_of(profile->name()));
  profiles_.save();
}

void Session::start_new_campaign() {
  log_record() << profile_->name() << " starts a new campaign.";
  // The folder is found through the player's id, so it is deleted before attach_campaign works on
  // him.
  platform::delete_folder_tree(profile_dir());
  player()->attach_campaign();
  profiles_.save();
}

std::string Session::profile_dir() const {
  return saves_folder(player()->player_id());
}

std::string Session::level_save_path(InternedString level_id) const {
  return profile_dir() + "/level_" + level_id.text();
}

std::string Session::restart_path(InternedString level_id) const {
  return profile_dir() + "/restart_for_" + level_id.text();
}

bool Session::level_save_exists(InternedString level_id) const {
  return platform::exists(level_save_path(level_id));
}

void Session::delete_level_save(InternedString level_id) const {
  platform::delete_file(level_save_path(level_id));
}

int Session::add_game_result(const ResultEntry& entry) {
  return results_manager_.add_entry(results_key, entry);
}

std::vector<ResultEntry> Session::best_results(std::size_t max_count) const {
  return results_manager_.entries(results_key, max_count);
}

void Session::load_default_best_results() {
  const vantel::Skin& skin = vantel::skin();
  // Numbers start at 1 and a gap ends the list: with scores for player1, player2 and player4, only
  // the first two are added.
  for (int i = 1;; ++i) {
    const std::string path = "menu/best-results/default/player" + std::to_string(i);
    if (!skin.value_exist(path, "score")) return;
    add_game_result({platform::to_narrow(skin.text(path)),
                     std::make_shared<GameScoreResult>(skin.int_value(path, "score"))});
  }
}

}  // namespace zarno::game::core
