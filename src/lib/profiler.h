#pragma once

// Where the time goes: nested sections, counted and timed. Each thread has its own chain of open sections.


namespace zarno {

// A section that lasts as long as the object.
class ProfileTimeMeasure {
 public:
  // `section` is a literal: the section is known by its address.
  explicit ProfileTimeMeasure(const char* section);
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
