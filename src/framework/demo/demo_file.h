#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Plim {

// A place in a demo worth going to.
struct DemoMarker {
  std::string name;
  int update;
};

// What a demo file holds. Times are counted in updates.
struct DemoFile {
  std::uint32_t seed = 0;
  std::string version;  // of the program
  std::vector<DemoMarker> markers = {};
  int end = 0;
  std::string events = {};

  // Throws, in words for the player, when the file is missing, damaged or made by another version.
  static DemoFile Load(const std::string& name, const std::string& version);
  // What stands before the events. The end is its last four bytes.
  std::string Header() const;
};

// Demos that are told apart by a number: "BASE12.dmo". The highest there is, or 0.
int FindLatestDemo(const std::string& base);
// Makes room for one more when there are `count` of them already.
void DeleteOldestDemo(const std::string& base, std::size_t count);

}  // namespace Plim
