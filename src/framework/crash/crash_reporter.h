#pragma once

#include <map>
#include <string>

#include "framework/app/program_texts.h"

namespace Plim {

// What a program tells about itself while it is well, for the case that it isn't.
struct CrashNotes {
  std::string product = {};
  std::string version = {};
  std::string state = {};     // in lines
  std::string log_file = {};  // empty: none
  std::string demo = {};      // the recording of this run; empty: none
  // A file that says more than the recording and is sent in its place; empty: none.
  std::string attachment = {};
  std::string server = {};  // who takes reports; empty: nobody
  // More fields of the form that is sent, by their names.
  std::map<std::string, std::string> fields = {};
  // What the window says that shows the report, by their keys; empty: there is no window.
  std::map<std::string, std::string> strings = DefaultTexts();

  bool operator==(const CrashNotes&) const = default;
};

// The first thing in main(): from now on a crash leaves "crash.txt", and another process of the program shows
// it to the player. That process ends in here.
void WatchForCrashes(int count, char** words);

// `folder` takes the report when the current one doesn't. Costs next to nothing while the notes stay the
// same.
void PrepareCrashReport(const CrashNotes& notes, const std::string& folder);

}  // namespace Plim
