#pragma once

#include <functional>
#include <string>

#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::core {

// One of the files in which the player's things outlive the program. Its owner says how they are written and
// read. A new file takes the old one's place only when it is whole.
class SavedFile {
 public:
  using Load = std::function<void(io::IStream&)>;
  using Save = std::function<void(io::OStream&)>;

  SavedFile(std::string path, Load load, Save save);

  const std::string& path() const { return path_; }

  // False when there is no file, or a damaged one. That one is set aside under another name, and what could
  // be read of it is saved anew.
  bool load() const;
  bool save() const;  // see save_players_file

 private:
  std::string path_;
  Load load_;
  Save save_;
};

// Writes something of the player's that is read in another way. False, with the old file still there, when it
// fails; the log says why.
bool save_players_file(const std::string& path, const SavedFile::Save& save);

// Whoever saves something of the player's without these tells here when it fails.
void report_failed_saving();
// Something couldn't be saved since the program began.
bool saving_has_failed();

}  // namespace zarno::game::core
