#pragma once

// The files that the game is made of. They lie in mounted archives or on the disk; whoever reads one through
// these functions needn't know which. An archive's file comes before the disk's. Names mix letter case and
// separators as everywhere. Safe to use from every thread.

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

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

  // When the archive that holds the name was last changed, in seconds since 1970.
  std::optional<std::int64_t> Modified(std::string_view name);

 private:
  struct Archives;
  std::unique_ptr<Archives> archives_;
};

// The program's own.
PakInterface& LookupPakInterface();

// The whole content of a file; nothing when it can't be read.
std::optional<std::string> ReadPakFile(std::string_view name);

// When the file, or the archive it lies in, was last changed; nothing when there is no such file.
std::optional<std::int64_t> PakFileModified(std::string_view name);

}  // namespace Plim
