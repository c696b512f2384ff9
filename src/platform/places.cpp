/*
 * Finds the program's own file and the user's folders, from environment variables first and fixed
 * places after that. Folders taken from the environment or the user database lose their end
 * separators, so that a "/" and a name can be appended.
 */
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "platform/files.h"

namespace platform {
namespace {

// "/home/me//" becomes "/home/me"; the root "/" stays as it is.
std::string without_end_separator(std::string path) {
  while (path.size() > 1 && path.ends_with('/')) path.pop_back();
  return path;
}

// What an environment variable names, when that is an absolute path.
std::string folder_from(const char* variable) {
  const char* value = std::getenv(variable);
  // Unset, empty and relative values all give an empty string, which makes the callers fall back.
  return value && value[0] == '/' ? without_end_separator(value) : "";
}

std::string home_folder() {
  // HOME goes before the user database, so a user can redirect it.
  if (std::string home = folder_from("HOME"); !home.empty()) return home;
  const passwd* user = getpwuid(geteuid());
  return user && user->pw_dir ? without_end_separator(user->pw_dir) : "";
}

std::string or_in_home(std::string folder, const char* otherwise) {
  return folder.empty() ? home_folder() + otherwise : folder;
}

}  // namespace

std::string program_file() {
  std::error_code error;
  // With an error code given, a link that can't be read yields an empty path instead of an
  // exception.
  return std::filesystem::read_symlink("/proc/self/exe", error).string();
}

std::string program_folder() {
  const std::string file = program_file();
  // "/usr/bin/game" gives "/usr/bin"; an empty name stays empty.
  return file.substr(0, file.rfind('/'));
}

std::string user_data_folder() {
  return or_in_home(folder_from("XDG_DATA_HOME"), "/.local/share");
}
std::string user_config_folder() {
  return or_in_home(folder_from("XDG_CONFIG_HOME"), "/.config");
}

std::string runtime_folder() {
  const std::string folder = folder_from("XDG_RUNTIME_DIR");
  // Creating files in a folder takes both the right to write and the right to enter it.
  return !folder.empty() && access(folder.c_str(), W_OK | X_OK) == 0 ? folder : temporary_folder();
}

// For a program named game run by user 1000 this is "/tmp/game-1000" when TMPDIR names nothing.
// Empty when the folder can't be had.
std::string temporary_folder() {
  const std::string shared = folder_from("TMPDIR");
  const std::string program = std::filesystem::path(program_file()).filename().string();
  const std::string folder =
      (shared.empty() ? "/tmp" : shared) + "/" + program + "-" + std::to_string(geteuid());
  // The result isn't needed: the folder may exist from an earlier run, and the check below
  // decides.
  mkdir(folder.c_str(), 0700);
  // Somebody else may have been there first.
  struct stat status;
  // lstat doesn't follow a link, so a link in this place is refused. So is a folder open to
  // others: mode 0750 & 077 leaves 050.
  const bool own = lstat(folder.c_str(), &status) == 0 && S_ISDIR(status.st_mode) &&
                   status.st_uid == geteuid() && (status.st_mode & 077) == 0;
  return own ? folder : "";
}

bool set_current_folder(std::string_view folder) {
  return chdir(resolve(folder).c_str()) == 0;
}

std::string error_text(int error) {
  return std::generic_category().message(error);
}

}  // namespace platform
