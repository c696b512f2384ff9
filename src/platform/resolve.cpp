#include <sys/stat.h>

#include <algorithm>

#include "platform/files.h"
#include "platform/folder_names.h"

namespace platform {
namespace {

bool is_there(const std::string& path) {
  struct stat status;
  return lstat(path.c_str(), &status) == 0;
}

// Follows `rest` below `folder`, which exists. Of the roads that letter case leaves open the first that leads
// to the end is taken, or else the first that leads furthest.
struct Search {
  std::string best;
  std::size_t missing = std::string::npos;  // characters of the name that `best` took over as they were given

  bool follow(const std::string& folder, std::string_view rest) {
    const std::size_t end = std::min(rest.find('/'), rest.size());
    if (rest.size() < missing) {
      best = folder + std::string(rest);
      missing = rest.size();
    }
    if (rest.empty()) return true;
    const std::string name(rest.substr(0, end));
    const std::string_view separator = rest.substr(end, 1);
    const std::string_view below = rest.substr(end + separator.size());
    if (is_there(folder + name) && follow(folder + name + std::string(separator), below)) return true;
    for (const std::string& spelling : spellings(folder, name)) {
      if (spelling != name && follow(folder + spelling + std::string(separator), below)) return true;
    }
    return false;
  }
};

}  // namespace

std::string clean_name(std::string_view name) {
  std::string clean;
  clean.reserve(name.size());
  for (char c : name) {
    if (c == '\\') c = '/';
    if (c != '/' || !clean.ends_with('/')) clean += c;
  }
  return clean;
}

std::string resolve(std::string_view name) {
  std::string clean = clean_name(name);
  if (clean.empty() || is_there(clean)) return clean;
  const std::size_t root = clean.starts_with('/') ? 1 : 0;
  Search search;
  search.follow(clean.substr(0, root), std::string_view(clean).substr(root));
  return search.best;
}

}  // namespace platform
