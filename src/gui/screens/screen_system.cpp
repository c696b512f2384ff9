#include "gui/screens/screen_system.h"

#include "framework/app/app_data_folder.h"
#include "lib/log.h"

namespace zarno::game::gui {
namespace {

LogRecord log_record() {
  static LogChannel channel("Quomb.ScreenSystem");
  return channel.record();
}

}  // namespace

ScreenSystem::ScreenSystem(vantel::App& app, core::ProfilesList& profiles)
    : vantel::ScreenSystem(app.Widgets()),
      app_(app),
      music_player_(app.Music()),
      cursor_manager_(app),
      session_(profiles, Plim::GetAppDataFolder()) {
  log_record() << "The screens can come.";
}

ScreenSystem::~ScreenSystem() {
  clear();
  log_record() << "The screens are gone.";
}

}  // namespace zarno::game::gui
