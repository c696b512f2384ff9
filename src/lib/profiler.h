#pragma once

// Where the time goes: nested sections, counted and timed. Each thread has its own chain of open sections.

#include <string_view>

namespace zarno {

// A section that lasts as long as the object.
class ProfileTimeMeasure {
 public:
  explicit ProfileTimeMeasure(std::string_view section);
  ~ProfileTimeMeasure();
  ProfileTimeMeasure(const ProfileTimeMeasure&) = delete;
  ProfileTimeMeasure& operator=(const ProfileTimeMeasure&) = delete;

 private:
  void* section_;
  long long start_;
};

// Writes "profile.log", without the sections below the threshold.
void profiler_write_report(float threshold);
void profiler_reset();

}  // namespace zarno
