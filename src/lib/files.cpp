/*
 * Splits paths and creates files under names that are still free. open_file_anywhere() goes
 * through a list of folders and stops at the first success; for each, create_in_folder() moves the
 * earlier file aside and turns to open_unique_file() when the plain name stays taken. An empty
 * result means failure throughout, and on success the caller's file object is open.
 */
#include "lib/files.h"

#include <charconv>

#include "lib/log.h"

namespace zarno {

namespace {

// 10 gives "a" and 36 gives "10". Eight characters hold every 32-bit int: the greatest has six
// digits in base 36, the least six and a sign.
std::string base_36(int number) {
  char digits[8];
  return {digits, std::to_chars(digits, digits + sizeof digits, number, 36).ptr};
}

// NAME or, when it can't be had, NAME_1, NAME_2, ... after the file of the run before has made way.
std::string create_in_folder(platform::OpenFile& file, const std::string& folder, const PathParts& parts) {
  const std::string stem = (folder.empty() ? "" : folder + "/") + std::string(parts.name);
  const std::string extension(parts.extension);
  const std::string path = stem + extension;
  if (platform::exists(path)) {
    const auto previous = stem + ".prev" + extension;
    // "x.log" becomes "x.prev.log". The one kept before is deleted first, so that its name is free
    // for the move.
    platform::delete_file(previous);
    platform::move_file(path, previous);
  }
  if (file.open(path, platform::Access::create_new)) return path;
  // If the name is still taken, the old file couldn't be moved and numbers are tried beside it. If
  // it isn't, the folder itself refuses, and "" sends the caller to the next one.
  return platform::exists(path) ? open_unique_file(file, stem + "_", extension) : "";
}

}  // namespace

PathParts split_path(std::string_view path) {
  const auto separator = path.find_last_of("/\\");
  const auto name = separator == path.npos ? path : path.substr(separator + 1);
  // Without a dot rfind() gives npos, which min() turns into the name's length, so the extension
  // is empty.
  const auto dot = std::min(name.rfind('.'), name.size());
  return {path.substr(0, separator == path.npos ? 0 : separator), name.substr(0, dot), name.substr(dot)};
}

bool create_directories(std::string_view path) {
  const auto folder = split_path(path).folder;
  return folder.empty() || platform::create_folders(folder);
}

std::string open_unique_file(platform::OpenFile& file, const std::string& begin, const std::string& end,
                             int number, bool six_digits) {
  constexpr int tries = 101;
  for (int tried = 0; tried < tries; ++tried, ++number) {
    if (tried > 0) log_info("can't create unique file, trying again");
    std::string digits = base_36(number);
    if (six_digits && digits.size() < 6) digits.insert(0, 6 - digits.size(), '0');
    const std::string name = begin + digits + end;
    if (file.open(name, platform::Access::create_new)) return name;
    // Creation failed though the name is free, so other numbers would fail in this folder too.
    const bool folder_refuses = !platform::exists(name);
    if (folder_refuses) break;
  }
  return {};
}

std::string open_file_anywhere(platform::OpenFile& file, std::string_view name) {
  if (file.is_open()) return {};
  const auto parts = split_path(name);
  const auto user_folder = platform::user_data_folder() + "/" + std::string(parts.name);
  if (!parts.folder.empty())
    if (auto path = create_in_folder(file, std::string(parts.folder), parts); !path.empty()) return path;
  if (auto path = create_in_folder(file, platform::program_folder(), parts); !path.empty()) return path;
  // Only this folder is created when needed. It is named after the file, so "game.log" goes into
  // "game" in the user's data folder.
  if (platform::create_folders(user_folder))
    if (auto path = create_in_folder(file, user_folder, parts); !path.empty()) return path;
  if (auto path = create_in_folder(file, platform::temporary_folder(), parts); !path.empty()) return path;
  return create_in_folder(file, ".", parts);
}

}  // namespace zarno
