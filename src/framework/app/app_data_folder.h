#pragma once

#include <string>
#include <string_view>

namespace Plim {

// Where the player's own files are kept, ending with a separator: the folder of this name in the user's data
// folder. Empty until it is named.
const std::string& GetAppDataFolder();
void SetAppDataFolderName(std::string_view name);
// Another folder, wherever it lies.
void UseAppDataFolder(std::string folder);

}  // namespace Plim
