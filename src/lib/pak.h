#pragma once

// The files that the game is made of. They lie in mounted archives or on the disk, and nobody needs to know
// which: whoever reads the game's data does it through these functions, or reads objects through an
// io::IArcStream. An archive's file comes before the disk's. Names mix letter case and separators as
// everywhere. Safe to use from every thread.

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/files.h"

namespace Plim {

// The archives that are mounted. They are ZIP files whose names start at the program's folder.
class PakInterface {
 public:
  PakInterface();
  ~PakInterface();

  // False when the file is missing or no archive. Of two archives that hold a name, the later one counts.
  bool MountArchive(std::string_view name);

  // Nothing when no archive holds the name or when its content is damaged, which is logged.
  std::optional<std::string> Read(std::string_view name);

  // The file's size and when its archive was last changed; nothing when no archive holds the name.
  std::optional<platform::FileStatus> Status(std::string_view name);

 private:
  struct Archives;
  std::unique_ptr<Archives> archives_;
};

// The program's own.
PakInterface& LookupPakInterface();

// The whole content of a file; nothing when it can't be read.
std::optional<std::string> ReadPakFile(std::string_view name);

// The size, and when the file or the archive it lies in was last changed; nothing when there is no such file.
std::optional<platform::FileStatus> PakFileStatus(std::string_view name);
bool PakFileExists(std::string_view name);

}  // namespace Plim
