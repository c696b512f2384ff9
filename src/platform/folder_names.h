#pragma once

#include <string>
#include <vector>

namespace platform {

// The names in a folder ("" is the current one) that equal `name` but for letter case, sorted. What folders
// hold is remembered until they change, for the game asks for most of its pictures in another case than
// theirs. Safe to call from several threads.
std::vector<std::string> spellings(const std::string& folder, const std::string& name);

}  // namespace platform
