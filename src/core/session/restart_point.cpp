#include "core/session/restart_point.h"

#include <algorithm>

#include "core/session/session.h"
#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "platform/files.h"

namespace zarno::game::core {
namespace {

std::vector<std::string> files_in(const std::string& folder) {
  std::vector<std::string> names;
  for (const platform::FolderEntry& entry : platform::list_folder(folder)) {
    if (!entry.status.is_folder) names.push_back(entry.name);
  }
  return names;
}

constexpr char player_file[] = "player_data.dat";

}  // namespace

void save_restart_point(Session& session, InternedString level) {
  const std::string saves = session.profile_dir(), folder = session.restart_path(level) + "/";
  platform::delete_folder_tree(folder);
  for (const std::string& name : files_in(saves)) {
    if (!platform::copy_file(saves + "/" + name, folder + name, true))
      log_error(folder + name + " can't be written");
  }
  // Comes last: without it the folder counts for nothing.
  try {
    io::OFStream out(folder + player_file);
    session.player()->save(out);
    out.close();
  } catch (const std::exception& error) {
    log_error("The level can't be taken back later: " + std::string(error.what()));
    platform::delete_folder_tree(folder);
  }
}

void restore_restart_point(Session& session, InternedString level) {
  const std::string saves = session.profile_dir(), folder = session.restart_path(level) + "/";
  if (!platform::exists(folder + player_file)) return;
  try {
    io::IFStream in(folder + player_file);
    session.player()->take_back(in);
  } catch (const std::exception& error) {
    return log_error("The level can't be taken back: " + std::string(error.what()));
  }
  session.profiles().save();

  const std::vector<std::string> then = files_in(folder);
  for (const std::string& name : files_in(saves)) {
    if (std::ranges::find(then, name) == then.end()) platform::delete_file(saves + "/" + name);
  }
  for (const std::string& name : then) {
    if (name != player_file) platform::copy_file(folder + name, saves + "/" + name, true);
  }
  platform::delete_folder_tree(folder);
}

}  // namespace zarno::game::core
