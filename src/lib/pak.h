#pragma once

// The files that the game is made of. They lie in mounted archives or on the disk; whoever reads one through
// these functions needn't know which. An archive's file comes before the disk's. Names mix letter case and
// separators as everywhere. Every function here may be called from any thread; an open file belongs to one.

#include <cstddef>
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

// A file open for reading. It is read into memory when it is opened, so nothing can fail later.
struct PakFile {
  std::string content;
  std::size_t position = 0;
};
using PakFileHandle = std::unique_ptr<PakFile>;

enum class PakFileOrigin { start, current, end };

// Empty when the file can't be read.
PakFileHandle PakFileOpen(std::string_view name);
// The number of whole elements read.
std::size_t PakFileRead(void* buffer, std::size_t element_size, std::size_t count, PakFile& file);
// False, and nothing moves, when the place lies outside the file.
bool PakFileSeek(PakFile& file, std::int64_t offset, PakFileOrigin origin);
std::int64_t PakFileTell(const PakFile& file);
// The next byte, or -1 at the end.
int PakFileGetc(PakFile& file);
// Puts back the byte that was read last.
void PakFileUngetc(int byte, PakFile& file);
// A handle that goes out of scope closes its file, too.
void PakFileClose(PakFileHandle& file);

}  // namespace Plim
