#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "lib/xml/xml_reader.h"

namespace zarno::game::core {

// A conversation.
struct LevelActionData_Dialog {
  std::string id;                       // the sub-quest that holds the dialog
  std::string background;               // the level that is seen behind it, from the levels' folder; or empty
  std::vector<unsigned> need_for_open;  // no screen asks for it
};

// A picture with a text.
struct LevelActionData_ScenarioAction {
  std::string id;  // the sub-quest that holds the text
  std::string image;
};

struct LevelActionData_MiniGame {
  std::string mini_game_type;
  std::string id;
};

// The search for objects.
struct LevelActionData_Game {
  std::string fname;  // of the level's files, from the levels' folder, without extensions
};

struct LevelActionData_Comics {
  std::string images_folder;
  std::string fragments_skin_path;
};

// One of the things that happen, one after the other, in a level of the campaign.
using LevelAction = std::variant<LevelActionData_Dialog, LevelActionData_ScenarioAction,
                                 LevelActionData_MiniGame, LevelActionData_Game, LevelActionData_Comics>;

// The action that the element describes; none when there is no such element. Throws when it is of an unknown
// type.
std::optional<LevelAction> read_level_action(const vantel::XmlReader& campaign, const std::string& path);

}  // namespace zarno::game::core
