#pragma once

#include <string>

namespace Plim {

struct FileText {
  std::string text;
  // What follows the text in the file is no valid UTF-8, though the file is marked as such.
  bool is_cut = false;
};

// The text of a file as UTF-8. A mark at its start tells UTF-8 and UTF-16; a file without one is UTF-8, too,
// but bytes in it that are none stand for one character each. UTF-16 ends at its first fault.
FileText decode_file_text(std::string bytes);

}  // namespace Plim
