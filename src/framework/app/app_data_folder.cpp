/*
 * Holds one folder path for the whole program, which is empty until a setter is called.
 */
#include "framework/app/app_data_folder.h"

#include <utility>

#include "platform/files.h"

namespace Plim {

namespace {

// A local static is made at its first use, so code that runs before main can ask for it too.
std::string& Folder() {
  static std::string folder;
  return folder;
}

}  // namespace

const std::string& GetAppDataFolder() {
  return Folder();
}

void SetAppDataFolderName(std::string_view name) {
  UseAppDataFolder(platform::clean_name(platform::user_data_folder() + "/" + std::string(name) + "/"));
}

void UseAppDataFolder(std::string folder) {
  Folder() = std::move(folder);
}

}  // namespace Plim
