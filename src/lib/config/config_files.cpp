/*
 * Fills both stores from their files, hands the settings to the declared values and writes the
 * files back. The program's file is written only when a default was added, the player's at every
 * start.
 */
#include "lib/config/config_files.h"

#include <filesystem>

#include "lib/config/config_store.h"
#include "lib/log.h"
#include "platform/files.h"

namespace zarno::vantel {

ConfigFiles::ConfigFiles(std::string_view name, std::string_view program_folder,
                         std::string_view user_folder) {
  const std::string program_files = std::string(program_folder) + "/config/" + std::string(name);
  const std::string app_file = program_files + ".cfg.xml";
  if (!app_config().load(app_file)) log_error("Cannot load application configuration file");
  // read_values() has to run first: it sets the values, and its result tells whether there is
  // anything to save.
  if (app_config().read_values() && !app_config().save(app_file)) {
    log_info("The defaults are not written to " + app_file);
  }

  std::string user_name(name);
  if (user_name.empty()) user_name = std::filesystem::path(platform::program_file()).stem().string();
  user_file_ = std::string(user_folder) + "/config/" + user_name + "_user.cfg.xml";
  // A damaged file counts as loaded, so only one that can't be opened leads to the second name.
  if (!user_config().load(user_file_) && !user_config().load(program_files + "_user.cfg.xml")) {
    log_error("Cannot load user configuration file");
  }
  user_config().read_values();
  save_user();
}

bool ConfigFiles::save_user() const {
  if (user_config().save(user_file_)) return true;
  log_error("Cannot save " + user_file_);
  return false;
}

}  // namespace zarno::vantel
