/*
 * Turns an XML element of a campaign into one of the level action types. The element's type
 * attribute picks a reader from a table, and that reader fills a data struct, which becomes an
 * alternative of the variant. Missing attributes leave empty fields; an unknown type throws.
 */
#include "core/campaign/level_action.h"

#include <initializer_list>
#include <utility>

#include "lib/exception.h"

namespace zarno::game::core {
namespace {

using vantel::XmlReader;

// All of them or, when one is missing, none.
bool read_texts(const XmlReader& campaign, const std::string& path,
                std::initializer_list<std::pair<const char*, std::string&>> texts) {
  // Checks each name before the first text is written, so a missing attribute leaves the targets
  // untouched.
  for (const auto& [name, text] : texts) {
    if (!campaign.exists(path + "/@" + name)) return false;
  }
  for (const auto& [name, text] : texts) text = campaign.text(path + "/@" + name);
  return true;
}

void read(const XmlReader& campaign, const std::string& path, LevelActionData_Dialog& data) {
  // Without an id the background and the need_for_open list are not read either.
  if (!read_texts(campaign, path, {{"id", data.id}})) return;
  if (read_texts(campaign, path, {{"background_level", data.background}})) {
    // Done only when the attribute exists, so "forest" becomes "/dialogs/forest" and a dialog
    // without background keeps an empty string.
    data.background.insert(0, "/dialogs/");
  }
  const std::string key = path + "/@need_for_open_";
  // Numbering starts at 0 and ends at the first gap: with 0, 1 and 3 present, two values are read.
  for (int i = 0; campaign.exists(key + std::to_string(i)); ++i) {
    data.need_for_open.push_back(campaign.get(key + std::to_string(i), 0u));
  }
}

void read(const XmlReader& campaign, const std::string& path, LevelActionData_ScenarioAction& data) {
  read_texts(campaign, path, {{"id", data.id}, {"image", data.image}});
}

void read(const XmlReader& campaign, const std::string& path, LevelActionData_MiniGame& data) {
  read_texts(campaign, path, {{"mini_game_type", data.mini_game_type}, {"id", data.id}});
}

void read(const XmlReader& campaign, const std::string& path, LevelActionData_Game& data) {
  read_texts(campaign, path, {{"fname", data.fname}});
}

void read(const XmlReader& campaign, const std::string& path, LevelActionData_Comics& data) {
  read_texts(campaign, path,
             {{"images_folder", data.images_folder}, {"fragments_skin_path", data.fragments_skin_path}});
}

template <class Data>
LevelAction read_as(const XmlReader& campaign, const std::string& path) {
  Data data;
  read(campaign, path, data);
  return data;
}

// A new kind of action needs a row here, a read overload for its struct and a place in the
// LevelAction variant.
constexpr struct {
  std::string_view type;
  LevelAction (*read)(const XmlReader& campaign, const std::string& path);
} kinds[] = {
    {"dialog", read_as<LevelActionData_Dialog>},
    {"scenario_action", read_as<LevelActionData_ScenarioAction>},
    {"mini_game", read_as<LevelActionData_MiniGame>},
    {"game", read_as<LevelActionData_Game>},
    {"comics", read_as<LevelActionData_Comics>},
};

}  // namespace

std::optional<LevelAction> read_level_action(const XmlReader& campaign, const std::string& path) {
  std::string type;
  // An element without a type attribute counts as no action, which is not an error.
  if (!read_texts(campaign, path, {{"type", type}})) return std::nullopt;
  for (const auto& kind : kinds) {
    if (kind.type == type) return kind.read(campaign, path);
  }
  throw_runtime_error("Did not find type: " + type + " LevelAction::path = " + path);
}

}  // namespace zarno::game::core
