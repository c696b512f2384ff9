#pragma once

// Files and folders. The game's data names mix '\', '/', '//' and letter case; every operation here takes
// such a name and finds the file it means, so no caller ever has to care.

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// The name with '\' as '/' and runs of separators as one. "data\\Gui//x.png" -> "data/Gui/x.png".
std::string clean_name(std::string_view name);

// The name as it stands on the disk: the exact name first, then each component without regard to letter case.
// Components that don't exist yet keep the spelling given. A name with a match in any of several folders that
// differ in letter case alone is found there.
std::string resolve(std::string_view name);

struct FileStatus {
  bool is_folder = false;
  std::uint64_t size = 0;
  std::int64_t modified = 0;  // seconds since 1970
  bool is_read_only = false;
};

std::optional<FileStatus> file_status(std::string_view name);
bool exists(std::string_view name);
bool is_folder(std::string_view name);

enum class Access {
  read,        // must exist
  write,       // created when missing, written from its start, the rest kept
  read_write,  // the same, readable too
  create,      // created or cut to nothing
  create_new,  // must not exist; never follows a link
};

// An open file. Every operation reports its failure; `error` then holds the system's error number.
class OpenFile {
 public:
  OpenFile() = default;
  ~OpenFile();
  OpenFile(OpenFile&& other) noexcept;
  OpenFile& operator=(OpenFile&& other) noexcept;

  bool open(std::string_view name, Access access);
  bool is_open() const { return descriptor_ >= 0; }
  // False when anything written since the file was opened was lost.
  bool close();

  // The bytes read or written; fewer than asked at the end of the file or on a failure (error() != 0).
  std::size_t read(void* data, std::size_t count);
  std::size_t write(const void* data, std::size_t count);
  // From the start; -1 on failure.
  std::int64_t seek(std::int64_t position);
  std::int64_t tell();
  std::int64_t size();
  bool truncate(std::int64_t size);
  // Waits until what was written is on the disk; false when anything written since the opening was lost.
  bool flush();
  // Locks the whole file for this process; false when another holds it.
  bool try_lock();

  int error() const { return error_; }

 private:
  friend class FileReplacement;
  bool fail(int error);

  int descriptor_ = -1;
  int error_ = 0;
  int lost_ = 0;  // the error of the first write that failed
};

// Replaces a file so that a killed process or a full disk leaves the old one whole: the new content goes to a
// file beside it, which takes the old one's place only after everything was written and flushed.
class FileReplacement {
 public:
  // Creates the folders that are missing.
  explicit FileReplacement(std::string_view name);
  ~FileReplacement();  // without a commit, nothing has happened
  FileReplacement(const FileReplacement&) = delete;
  FileReplacement& operator=(const FileReplacement&) = delete;

  OpenFile& file() { return file_; }
  // The name of the file that is being written, for code that opens it by itself.
  const std::string& temporary_name() const { return temporary_; }
  // False, with the old file still in place, when a write failed before or anything fails now.
  bool commit();
  int error() const { return error_; }

 private:
  bool fail(int error);

  std::string target_;
  std::string temporary_;
  OpenFile file_;
  int error_ = 0;
};

// Whole files. `replace_file` writes through a FileReplacement.
std::optional<std::string> read_file(std::string_view name);
bool replace_file(std::string_view name, std::string_view content);

// Moves a damaged file aside under a free name ("x.dat.bad", "x.dat.bad2", ...); the new name, or "".
std::string set_aside(std::string_view name);

struct FolderEntry {
  std::string name;
  FileStatus status;
  bool is_hidden() const { return name.starts_with('.'); }
};

// What a folder ("" is the current one) holds that matches a pattern of '*' and '?', sorted by name, without
// "." and "..". Letter case doesn't matter; "*.*" matches every name and "x.*" also the bare "x".
std::vector<FolderEntry> list_folder(std::string_view folder, std::string_view pattern = "*");

bool create_folders(std::string_view folder);
bool delete_file(std::string_view name);
// Deletes a folder with all it holds; links are removed, never followed. What can't be deleted stays, the
// rest goes. Refuses "", "/" and names that end in "." or "..".
bool delete_folder_tree(std::string_view folder);
// Both create the folders that are missing.
//
// Fails when the target exists; crosses file systems.
bool move_file(std::string_view from, std::string_view to);
bool copy_file(std::string_view from, std::string_view to, bool overwrite);

// Where things are. Folders end without a separator.
std::string program_file();
std::string program_folder();
std::string user_data_folder();    // $XDG_DATA_HOME or ~/.local/share
std::string user_config_folder();  // $XDG_CONFIG_HOME or ~/.config
std::string runtime_folder();      // $XDG_RUNTIME_DIR or the temporary folder
std::string temporary_folder();    // this user's own inside $TMPDIR; "" when it can't be had
bool set_current_folder(std::string_view folder);

// The system's text for an error number.
std::string error_text(int error);

}  // namespace platform
