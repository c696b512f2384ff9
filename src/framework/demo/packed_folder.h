#pragma once

#include <string>

namespace Plim {

// The player's own files as one block of bytes, so that a demo begins where its recording did. What the
// program can make anew is left out, and so are its reports.
std::string PackFolder(const std::string& folder);
// Replaces the folder by one with these files.
void UnpackFolder(const std::string& block, const std::string& folder);

}  // namespace Plim
