#pragma once

#include <chrono>
#include <map>
#include <string>

namespace Plim {

// How long the parts of an update and of a frame take, each with its longest run; the key F2 starts it and
// shows what it has found. For the main thread.
class SectionProfiler {
 public:
  // Forgets what was measured before.
  void Start();
  void Stop();
  bool IsActive() const { return active_; }

  void Begin(const char* section);
  void End(const char* section);
  // In milliseconds, by the sections' names.
  std::string Report() const;

 private:
  using Clock = std::chrono::steady_clock;
  struct Section {
    int calls = 0;
    int depth = 0;  // only the outermost run is timed
    Clock::time_point start;
    double total = 0;
    double longest = 0;
  };

  bool active_ = false;
  Clock::time_point start_;
  double total_ = 0;
  std::map<std::string, Section> sections_;
};

inline SectionProfiler& Profiler() {
  static SectionProfiler profiler;
  return profiler;
}

// A part of the program that lasts as long as the object. `name` must live longer.
class ProfiledSection {
 public:
  explicit ProfiledSection(const char* name) : name_(name) { Profiler().Begin(name); }
  ~ProfiledSection() { Profiler().End(name_); }
  ProfiledSection(const ProfiledSection&) = delete;
  ProfiledSection& operator=(const ProfiledSection&) = delete;

 private:
  const char* name_;
};

}  // namespace Plim
