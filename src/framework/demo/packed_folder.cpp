/*
 * Packs the files of a folder and its subfolders into one block, as a row of names and contents,
 * and makes a folder from such a block again. Names are relative to the folder, so the block can
 * be unpacked elsewhere.
 */
#include "framework/demo/packed_folder.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "framework/demo/buffer.h"
#include "lib/files.h"

namespace Plim {

namespace {

// Asked for folders as well as files at every depth; a folder that is refused is left out with all
// it holds.
bool BelongsToPlayer(const platform::FolderEntry& entry) {
  constexpr std::array<std::string_view, 3> reports{".dmo", ".log", ".dmp"};
  const auto extension = zarno::split_path(entry.name).extension;
  return entry.name != "cached" && !entry.name.starts_with('_') &&
         std::ranges::find(reports, extension) == reports.end();
}

void Pack(Buffer& buffer, const std::string& folder, const std::string& inner) {
  for (const auto& entry : platform::list_folder(folder + "/" + inner)) {
    if (!BelongsToPlayer(entry)) continue;
    // `inner` is empty or ends in a slash. Folders get no record of their own, so an empty one
    // leaves no trace.
    const std::string name = inner + entry.name;
    if (entry.status.is_folder) {
      Pack(buffer, folder, name + "/");
    } else if (const auto content = platform::read_file(folder + "/" + name)) {
      buffer.WriteString(name);
      buffer.WriteBlock(*content);
    }
  }
}

// The added slashes let one search find ".." at the start, in the middle and at the end: ".."
// becomes "/../", while "a..b" passes.
bool StaysInside(const std::string& name) {
  return !name.empty() && ("/" + name + "/").find("/../") == name.npos;
}

}  // namespace

std::string PackFolder(const std::string& folder) {
  Buffer buffer;
  if (!folder.empty()) Pack(buffer, folder, "");
  return buffer.GetData();
}

void UnpackFolder(const std::string& block, const std::string& folder) {
  // Whatever the folder held is gone from here on, even when the block is empty.
  platform::delete_folder_tree(folder);
  platform::create_folders(folder);
  Buffer buffer(block);
  while (buffer.BitsLeft() > 0) {
    const std::string name = buffer.ReadString();
    // Taken out even if the name is then refused, since the next name begins behind it.
    const std::string content = buffer.ReadBlock();
    if (StaysInside(platform::clean_name(name))) platform::replace_file(folder + "/" + name, content);
  }
}

}  // namespace Plim
