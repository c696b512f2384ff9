/*
 * Keeps a crash report prepared while the program runs, and completes it in a second process after
 * a crash. WatchForCrashes has to come first: it either finds the reporter's switch, reports and
 * exits, or starts watching. From then on PrepareCrashReport turns the notes into the command line
 * for that second process whenever they change. ToWords writes this line and ReadNotes takes it
 * apart, so both must keep the same order.
 */
#include "framework/crash/crash_reporter.h"

#include <cstdlib>
#include <exception>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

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
// Stays false in the reporting process, and until it is true PrepareCrashReport does nothing.
bool watching = false;

// Another process reads them from its command line: these, the moment of the start, the maps, each behind the
// number of its entries, and at last the report's file.
constexpr std::string CrashNotes::*const texts[] = {
    &CrashNotes::product, &CrashNotes::version,    &CrashNotes::state, &CrashNotes::log_file,
    &CrashNotes::demo,    &CrashNotes::attachment, &CrashNotes::server};
constexpr std::map<std::string, std::string> CrashNotes::*const maps[] = {&CrashNotes::fields,
                                                                          &CrashNotes::strings};

// Two fields become "2", name, value, name, value. The report's file isn't among these words;
// Report expects it as the last one.
std::vector<std::string> ToWords(const CrashNotes& notes, std::uint32_t start) {
  std::vector<std::string> words{reporter_switch};
  for (const auto text : texts) words.push_back(notes.*text);
  words.push_back(std::to_string(start));
  for (const auto map : maps) {
    words.push_back(std::to_string((notes.*map).size()));
    for (const auto& [name, value] : notes.*map) words.insert(words.end(), {name, value});
  }
  return words;
}

// Expects the words behind the switch and relies on the caller for their number.
CrashNotes ReadNotes(std::span<char*> words) {
  CrashNotes notes;
  std::size_t i = 0;
  for (const auto text : texts) notes.*text = words[i++];
  // Skips the moment of the start, which Report picks out by its index.
  ++i;
  // New notes already hold the default strings, which would mix with those read if they weren't
  // cleared.
  for (const auto map : maps) {
    (notes.*map).clear();
    for (int left = platform::parse_number<int>(words[i++]).value_or(0); left > 0; --left, i += 2)
      (notes.*map)[words[i]] = words[i + 1];
  }
  return notes;
}

std::string Describe(const CrashNotes& notes, std::string_view start) {
  // Unsigned subtraction stays right when the tick counter wraps around between start and crash.
  const std::uint32_t milliseconds =
      platform::machine_ticks() - platform::parse_number<std::uint32_t>(start).value_or(0);
  return "\nSystem: " + platform::system_name() + "\nProduct: " + notes.product +
         "\nVersion: " + notes.version + "\nTime Loaded: " + ClockText(static_cast<int>(milliseconds / 10)) +
         "\n" + notes.state;
}

// What the functions were called with stands in the log alone, which stays with the player.
void AppendToLog(const std::string& log_file, const std::string& stack) {
  platform::OpenFile log;
  if (!platform::exists(log_file) || !log.open(log_file, platform::Access::write)) return;
  const std::string text = "CallStack:\n" + stack;
  // Without this the text would overwrite the beginning of the log.
  log.seek(log.size());
  log.write(text.data(), text.size());
}

// The crashed process has written the bare report and a dump beside it.
void Report(std::span<char*> words) {
  const CrashNotes notes = ReadNotes(words);
  const std::string file = words.back();
  const std::string program(zarno::split_path(platform::program_file()).name);
  const std::string dump = std::string(zarno::split_path(file).folder) + "/" + program + ".dmp";
  AppendToLog(notes.log_file, platform::describe_stack(platform::read_file(dump).value_or("")));
  const std::string report = platform::with_function_names(platform::read_file(file).value_or("")) +
                             Describe(notes, words[std::size(texts)]);
  // The file is completed before the window opens, so the full report is there even when no window
  // is shown.
  platform::replace_file(file, report);
  if (!notes.strings.empty()) ShowCrashWindow(notes, report);
}

}  // namespace

void WatchForCrashes(int count, char** words) {
  // The program, the switch, seven texts, two counts, the start and the file make 13 words, which
  // is what empty maps give.
  constexpr int fewest_words = 2 + static_cast<int>(std::size(texts) + std::size(maps)) + 2;
  if (count >= fewest_words && std::string_view(words[1]) == reporter_switch) {
    try {
      Report({words + 2, words + count});
    } catch (const std::exception& error) {
      // A failure ends here as well, so the reporting process exits below and never runs on into
      // the program itself.
      platform::debug_output(std::string("The crash can't be shown: ") + error.what() + "\n");
    }
    std::exit(EXIT_SUCCESS);
  }
  watching = true;
  // Covers a crash that comes before the program has given any notes of its own.
  PrepareCrashReport({}, platform::temporary_folder());
}

void PrepareCrashReport(const CrashNotes& notes, const std::string& folder) {
  static std::optional<CrashNotes> last;
  if (!watching || last == notes) return;
  last = notes;
  // Set only once, by the call from WatchForCrashes, so the time loaded counts from there and not
  // from the latest notes.
  static const std::uint32_t start = platform::machine_ticks();
  platform::create_folders(folder);
  platform::install_crash_report({"crash.txt", folder + "/crash.txt"});
  platform::start_after_crash(ToWords(notes, start));
}

}  // namespace Plim
