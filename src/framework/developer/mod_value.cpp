/*
 * Lets constants in the running program follow edits to their source. Each constant registers an
 * empty record under its file, line and order; ReparseModValues reads those files again through
 * SourceReader and puts the values found into the records, which ModValue::Get then takes instead
 * of the built-in ones. Records are matched by line, so a constant must stay on the line where it
 * was when the program was built.
 */
#include "framework/developer/mod_value.h"

#include <algorithm>
#include <cstdint>
#include <map>
#include <utility>

#include "lib/files.h"

namespace Plim {

namespace {

// The records of a file by line and order.
using SourceFile = std::map<std::pair<int, int>, ModRecord>;

// A static inside a function, since constants in other files register while statics are being set
// up, when a global map might not exist yet.
std::map<std::string, SourceFile>& Files() {
  static std::map<std::string, SourceFile> files;
  return files;
}

// The compiler may name it from where the project begins; the program stands somewhere inside.
std::string FindSource(const std::string& name) {
  for (std::string folder = platform::program_folder(); !folder.empty();
       folder = zarno::split_path(folder).folder) {
    std::string path = folder + "/" + name;
    if (platform::exists(path)) return path;
  }
  return name;
}

// Returns what is wrong with the source.
std::string TakeValues(std::string_view source, SourceFile& records) {
  SourceReader reader(source);
  auto next = records.begin();
  while (reader.FindModValue()) {
    const int line = reader.Line();
    next = std::find_if(next, records.end(), [&](const auto& entry) { return entry.first.first >= line; });
    if (next == records.end() || next->first.first != line) continue;
    SourceValue value;
    if (!reader.ReadValue(value, ModValueConstants()))
      return " on line " + std::to_string(line) + ".  Parsing Error.";
    next->second = std::move(value);
    ++next;
  }
  return reader.Error().empty() ? "" : " on line " + std::to_string(reader.Line()) + ": " + reader.Error();
}

}  // namespace

std::map<std::string, int, std::less<>>& ModValueConstants() {
  static std::map<std::string, int, std::less<>> constants;
  return constants;
}

// The reference stays valid while other constants register, as a map doesn't move its entries.
ModRecord& RegisterModValue(const ModSite& site, int order) {
  return Files()[site.file][{site.line, order}];
}

std::optional<ModTrouble> ReparseModValues() {
  const auto modified = [](const std::string& file) {
    const auto status = platform::file_status(file);
    return status ? status->modified : 0;
  };
  // Set on the first call only, from the program's own file; a source newer than that counts as a
  // change.
  static std::int64_t last_change = modified(platform::program_file());
  const std::int64_t before = last_change;
  std::string parsed;
  for (auto& [name, records] : Files()) {
    const std::string path = FindSource(name);
    const auto source = platform::read_file(path);
    if (!source) return ModTrouble{"MODVAL ERROR!", "ERROR: Unable to open " + path + " for reparsing."};
    if (const std::string error = TakeValues(*source, records); !error.empty())
      return ModTrouble{"MODVAL ERROR", "ERROR in " + path + error};
    last_change = std::max(last_change, modified(path));
    parsed += "\n  " + path;
  }
  if (last_change != before) return std::nullopt;
  return ModTrouble{"MODVAL WARNING!", "WARNING: No file changes detected.  Files parsed: " +
                                           (parsed.empty() ? "none" : parsed)};
}

}  // namespace Plim
