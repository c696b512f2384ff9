#pragma once

// What the game needs of files beyond platform/files.h.

#include <string>
#include <string_view>

#include "platform/files.h"

namespace zarno {

struct PathParts {
  std::string_view folder;     // without the separator that ends it
  std::string_view name;       // without the extension
  std::string_view extension;  // with its dot
};

// "a/b.c/x.tar.gz" -> "a/b.c", "x.tar", ".gz". The parts point into the given text.
PathParts split_path(std::string_view path);

// Creates the folders in which the path's last name stands: "a/b/x.txt" and "a/b/" both make "a/b".
bool create_directories(std::string_view path);

// Copies into folders that may be missing yet.
bool copy_file(std::string_view from, std::string_view to, bool overwrite);

// Creates a file for the program's own reports in the first folder that takes it: the one in its name, the
// program's, the user's, the temporary one, the current one. The file of the run before is kept as
// "NAME.prev.EXT". Returns where the file is, or "" when no folder takes it.
std::string open_file_anywhere(platform::OpenFile& file, std::string_view name);

}  // namespace zarno
