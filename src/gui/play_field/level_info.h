#pragma once

#include <string>
#include <utility>

#include "core/config.h"
#include "lib/interned_string.h"

namespace zarno::game::gui {

// Which level is played, and as what.
struct LevelInfo {
  LevelInfo() = default;
  // The id is that of the campaign's level; without one nothing is saved, scored or taught.
  LevelInfo(InternedString level_id, std::string level_name)
      : id(level_id), name(std::move(level_name)), path(core::config::levels_folder.value() + "/" + name) {}
  explicit LevelInfo(std::string level_name) : LevelInfo({}, std::move(level_name)) {}

  InternedString id;
  std::string name;
  std::string path;  // of the level's files without their extensions

  friend bool operator==(const LevelInfo& a, const LevelInfo& b) { return a.path == b.path; }
};

}  // namespace zarno::game::gui
