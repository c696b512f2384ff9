/*
 * Runs the owner's callbacks over a file and turns their exceptions into a false result and a line
 * in the log. A load that throws, or leaves the stream with a state other than 0, sets the file
 * aside and then saves what was read. Failed writes share one flag, which stays set until the
 * program ends.
 */
#include "core/saved_file.h"

#include <exception>
#include <utility>

#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "platform/files.h"

namespace zarno::game::core {
namespace {

bool has_failed = false;

}  // namespace

SavedFile::SavedFile(std::string path, Load load, Save save)
    : path_(std::move(path)), load_(std::move(load)), save_(std::move(save)) {}

bool SavedFile::load() const {
  if (!platform::exists(path_)) return false;
  try {
    // Things of an unknown kind are left out, and what stands behind them is read.
    io::IFStream in(path_, io::Stream::bad | io::Stream::fail);
    load_(in);
    if (in.state() == 0) return true;
  } catch (const std::exception&) {
    // Was logged where it was thrown.
  }
  const std::string kept = platform::set_aside(path_);
  log_error(path_ + " is damaged. " + (kept.empty() ? "It can't be set aside." : "It is kept as " + kept));
  // While the damaged file still lies at the path nothing is written, since a save would replace
  // it.
  if (!kept.empty()) save();
  return false;
}

bool SavedFile::save() const {
  return save_players_file(path_, save_);
}

bool save_players_file(const std::string& path, const SavedFile::Save& save) {
  try {
    io::OFStream out(path);
    save(out);
    // A close that throws must still land in the catch below, so it isn't left to the destructor.
    out.close();
    return true;
  } catch (const std::exception& exception) {
    log_error(path + " is not saved: " + exception.what());
    report_failed_saving();
    return false;
  }
}

void report_failed_saving() {
  has_failed = true;
}

bool saving_has_failed() {
  return has_failed;
}

}  // namespace zarno::game::core
