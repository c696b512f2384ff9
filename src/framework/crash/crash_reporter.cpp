#include "framework/crash/crash_reporter.h"

#include <cstdlib>
#include <exception>
#include <span>
#include <string_view>

#include "framework/crash/crash_window.h"
#include "framework/demo/playback.h"
#include "lib/files.h"
#include "lib/log.h"
#include "platform/clock.h"
#include "platform/system.h"
#include "platform/text.h"

namespace Plim {

namespace {

constexpr char reporter_switch[] = "-crashreport";
bool watching = false;

// Another process reads them from its command line.
std::vector<std::string> ToWords(const CrashNotes& notes, std::uint32_t start) {
  return {reporter_switch, notes.product, notes.version, notes.state,
          notes.log_file,  notes.demo,    notes.server,  std::to_string(start)};
}

std::string Describe(const CrashNotes& notes, std::string_view start) {
  const std::uint32_t milliseconds =
      platform::machine_ticks() - platform::parse_number<std::uint32_t>(start).value_or(0);
  return "\nSystem: " + platform::system_name() + "\nProduct: " + notes.product +
         "\nVersion: " + notes.version + "\nTime Loaded: " + ClockText(static_cast<int>(milliseconds / 10)) +
         "\n" + notes.state;
}

void AppendToLog(const std::string& log_file, const std::string& report) {
  platform::OpenFile log;
  const std::size_t stack = report.find("\nStack:\n");
  if (stack == report.npos || !platform::exists(log_file) || !log.open(log_file, platform::Access::write))
    return;
  const std::string text = "CallStack:\n" + report.substr(stack + 8);
  log.seek(log.size());
  log.write(text.data(), text.size());
}

// The crashed process has written the bare report. It stays beside the readable one for other tools.
void Report(std::span<char*> words) {
  const CrashNotes notes{words[0], words[1], words[2], words[3], words[4], words[5]};
  const std::string file = words[7];
  const std::string bare = platform::read_file(file).value_or("");
  const std::string program(zarno::split_path(platform::program_file()).name);
  platform::replace_file(std::string(zarno::split_path(file).folder) + "/" + program + ".dmp", bare);
  const std::string report = platform::with_function_names(bare);
  AppendToLog(notes.log_file, report);
  const std::string whole = report + Describe(notes, words[6]);
  platform::replace_file(file, whole);
  ShowCrashWindow(notes, whole);
}

}  // namespace

void WatchForCrashes(int count, char** words) {
  if (count == 10 && std::string_view(words[1]) == reporter_switch) {
    try {
      Report({words + 2, 8});
    } catch (const std::exception& error) {
      platform::debug_output(std::string("The crash can't be shown: ") + error.what() + "\n");
    }
    std::exit(EXIT_SUCCESS);
  }
  watching = true;
  PrepareCrashReport({}, platform::temporary_folder());
}

void PrepareCrashReport(const CrashNotes& notes, const std::string& folder) {
  if (!watching) return;
  static const std::uint32_t start = platform::machine_ticks();
  platform::create_folders(folder);
  platform::install_crash_report({"crash.txt", folder + "/crash.txt"});
  platform::start_after_crash(ToWords(notes, start));
}

}  // namespace Plim
