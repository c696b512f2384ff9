#pragma once

#include <string>
#include <string_view>

namespace zarno::vantel {

// The two files behind the configuration: the program's in its own folder, the player's in the player's. An
// application makes one at its start, which reads both and writes back the defaults they lacked.
class ConfigFiles {
 public:
  // With an empty name the player's file is named after the program. Where the player has none yet, the one
  // beside the program's gives the first settings.
  ConfigFiles(std::string_view name, std::string_view program_folder, std::string_view user_folder);

  // Logged when it fails.
  bool save_user() const;

 private:
  std::string user_file_;
};

}  // namespace zarno::vantel
