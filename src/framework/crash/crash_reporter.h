#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Plim {

// What a program tells about itself while it is well, for the case that it isn't.
struct CrashNotes {
  std::string product = {};
  std::string version = {};
  std::string state = {};     // in lines
  std::string log_file = {};  // empty: none
  std::string demo = {};      // the recording of this run; empty: none
  std::string server = {};    // who takes reports; empty: nobody
};

// The first thing in main(): from now on a crash leaves "crash.txt", and another process of the program shows
// it to the player. That process ends in here.
void WatchForCrashes(int count, char** words);

// `folder` takes the report when the current one doesn't.
void PrepareCrashReport(const CrashNotes& notes, const std::string& folder);

}  // namespace Plim
