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

// Creates the first of 101 numbered files that doesn't exist yet: "shot_" and ".png" give "shot_1.png", ...,
// "shot_9.png", "shot_a.png", ..., with six digits "shot_000001.png". Returns its name, or "" when none can
// be had.
std::string open_unique_file(platform::OpenFile& file, const std::string& begin, const std::string& end,
                             int number = 1, bool six_digits = false);

// Creates a file for the program's own reports in the first folder that takes it: the one in its name, the
// program's, the user's, the temporary one, the current one. The file of the run before is kept as
// "NAME.prev.EXT". Returns where the file is, or "" when no folder takes it.
std::string open_file_anywhere(platform::OpenFile& file, std::string_view name);

}  // namespace zarno
