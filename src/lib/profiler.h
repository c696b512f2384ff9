#pragma once

// Where the time goes: nested sections, counted and timed. Each thread has its own chain of open sections;
// all of them add up in one tree.

#include <cstdint>
#include <string>

namespace zarno {

struct ProfileNode;

// A section that lasts as long as the object.
class ProfileTimeMeasure {
 public:
  // `section` is a literal: the section is known by its address. A marked one is listed however little time
  // it takes; one on the top level adds up in a single place, wherever it is opened.
  explicit ProfileTimeMeasure(const char* section, bool marked = false, bool top_level = false);
  ~ProfileTimeMeasure();
  ProfileTimeMeasure(const ProfileTimeMeasure&) = delete;
  ProfileTimeMeasure& operator=(const ProfileTimeMeasure&) = delete;

 private:
  friend struct Profile;

  ProfileTimeMeasure* const outer_;
  ProfileNode* node_;
  std::int64_t start_;
};

// The tree, without the unmarked sections whose share of the time, in percent, is below the threshold.
std::string profiler_report(float threshold);
// The same into "profile.log".
void profiler_write_report(float threshold);
// Starts counting anew; open sections go on.
void profiler_reset();

}  // namespace zarno
