/*
 * Runs the game from start to end. play() leaves the app's destructor to save everything, also
 * when an exception passes through, and only then does main() report it.
 */
#include <span>

#include "core/saved_classes.h"
#include "framework/crash/crash_reporter.h"
#include "game_app.h"
#include "gui/saved_classes.h"
#include "lib/exception.h"
#include "lib/pak.h"
#include "lib/profiler.h"
#include "logic/saved_classes.h"
#include "platform/files.h"

using namespace zarno;

namespace {

void play(std::span<const char* const> parameters) {
  // Declared first, so it also measures the app's destruction and ends before main() writes the
  // profile.
  const ProfileTimeMeasure section("Main");
  // The data lies beside the program.
  platform::set_current_folder(platform::program_folder());
  Plim::LookupPakInterface().MountArchive("main.pak");  // the game may as well lie in plain files
  game::logic::register_saved_classes();
  game::core::register_saved_classes();
  game::gui::register_saved_classes();
  // Reads its data by relative paths, so the folder and archive come first.
  game::GameApp app;
  app.ReadCommandLine(parameters);
  app.SetUpApp();
  app.RunApp();
}

}  // namespace

int main(int count, char* words[]) {
  Plim::WatchForCrashes(count, words);
  try {
    play({words + 1, words + count});
  } catch (const std::exception& exception) {
    report_exception(exception);
    return -1;
  }
  profiler_write_report(1);
}
