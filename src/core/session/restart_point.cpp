/*
 * Keeps a copy of the player from the start of a level and can put him back to it. Each level has
 * a folder of its own for the copy: saving replaces it, following it brings it up to date, and
 * restoring uses it up. Somebody must be logged in, since both the paths and the data come from
 * session.player().
 */
#include "core/session/restart_point.h"

#include "core/saved_file.h"
#include "core/session/session.h"
#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "platform/files.h"

namespace zarno::game::core {
namespace {

std::string player_file(const Session& session, InternedString level) {
  return session.restart_path(level) + "/player_data.dat";
}

bool write(const CampaignPlayer& player, const std::string& file) {
  return save_players_file(file, [&player](io::OStream& out) { player.save(out); });
}

}  // namespace

void save_restart_point(Session& session, InternedString level) {
  const std::string folder = session.restart_path(level);
  platform::delete_folder_tree(folder);
  // A copy that couldn't be written goes with its folder, so that a later restore finds no file
  // and does nothing.
  if (!write(*session.player(), player_file(session, level))) platform::delete_folder_tree(folder);
}

bool follow_restart_point(Session& session, InternedString level, io::IStream& saved) {
  const CampaignPlayer& now = *session.player();
  const std::string file = player_file(session, level);
  try {
    CampaignPlayer left;
    left.load(saved);
    left.bind(session.campaign(), session.packets_sender());
    // Only the level itself adds to its time.
    if (left.progress().level_record(level).time != now.progress().level_record(level).time) return false;
    // With no copy there is nothing to bring up to date, yet the level can go on.
    if (!platform::exists(file)) return true;
    CampaignPlayer began;
    {
      // The block closes the input before the same file is written below.
      io::IFStream in(file);
      began.load(in);
    }
    began.catch_up(now, left, level);
    write(began, file);
  } catch (const std::exception& error) {
    log_error("What came after the level can't be kept apart from it: " + std::string(error.what()));
  }
  // Also reached after an error, which costs the update of the copy but not the level.
  return true;
}

void go_back(Session& session, io::IStream& saved) {
  CampaignPlayer& now = *session.player();
  CampaignPlayer before;
  before.load(saved);
  before.catch_up(now, now, now.progress().level_id_curr());
  // Done last and in place: the shared object stays the same one, and a load that throws leaves
  // him as he was.
  now = std::move(before);
}

void restore_restart_point(Session& session, InternedString level) {
  const std::string file = player_file(session, level);
  if (!platform::exists(file)) return;
  try {
    io::IFStream in(file);
    session.player()->take_back(in);
  } catch (const std::exception& error) {
    return log_error("The level can't be taken back: " + std::string(error.what()));
  }
  // Saved before the folder goes, so that the copy is still there if the program ends in between.
  session.profiles().save();
  platform::delete_folder_tree(session.restart_path(level));
}

}  // namespace zarno::game::core
