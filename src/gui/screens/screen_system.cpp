#include "gui/screens/screen_system.h"

#include "framework/app/app_data_folder.h"

namespace zarno::game::gui {

ScreenSystem::ScreenSystem(vantel::App& app, core::ProfilesList& profiles)
    : vantel::ScreenSystem(app.Widgets()),
      app_(app),
      music_player_(app.Music()),
      cursor_manager_(app),
      session_(profiles, Plim::GetAppDataFolder()) {}

ScreenSystem::~ScreenSystem() {
  clear();
}

}  // namespace zarno::game::gui
