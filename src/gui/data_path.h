#pragma once

#include <string>

#include "gui/config.h"
#include "platform/files.h"

namespace zarno::game::gui {

// Where a file of the game's data is, such as "resources.xml".
inline std::string data_path(const std::string& name) {
  return platform::clean_name(config::data_folder.value() + "/" + name);
}

}  // namespace zarno::game::gui
