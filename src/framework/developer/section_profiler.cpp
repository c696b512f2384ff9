/*
 * Measures how long named sections run between Start and Stop. Begin and End come in pairs, as
 * ProfiledSection makes them, and add to the section's entry; Report sets these against total_,
 * which Stop works out, so Stop must come first.
 */
#include "framework/developer/section_profiler.h"

#include <algorithm>
#include <cstdio>

namespace Plim {

namespace {

double Milliseconds(std::chrono::steady_clock::duration time) {
  return std::chrono::duration<double, std::milli>(time).count();
}

}  // namespace

void SectionProfiler::Start() {
  sections_.clear();
  active_ = true;
  start_ = Clock::now();
}

void SectionProfiler::Stop() {
  total_ = Milliseconds(Clock::now() - start_);
  active_ = false;
}

void SectionProfiler::Begin(const char* name) {
  if (!active_) return;
  Section& section = sections_[name];
  ++section.calls;
  // A section that enters itself counts another call but keeps its first start, so the inner time
  // isn't added twice.
  if (section.depth++ == 0) section.start = Clock::now();
}

void SectionProfiler::End(const char* name) {
  // Looks the name up without adding it: entries come from Begin alone and so have at least one
  // call, by which Report divides.
  const auto found = sections_.find(name);
  // It may have begun before the measuring.
  if (!active_ || found == sections_.end() || found->second.depth == 0) return;
  Section& section = found->second;
  if (--section.depth > 0) return;
  const double time = Milliseconds(Clock::now() - section.start);
  section.total += time;
  section.longest = std::max(section.longest, time);
}

std::string SectionProfiler::Report() const {
  char line[300];
  std::snprintf(line, sizeof line, "Total Time: %.2f\n", total_);
  std::string report = line;
  // Sections may run inside one another, so the shares can add up to more than 100.
  for (const auto& [name, section] : sections_) {
    std::snprintf(line, sizeof line, "%s (%d calls, %%%.2f time): %.2f (%.2f avg, %.2f longest)\n",
                  name.c_str(), section.calls, section.total / total_ * 100, section.total,
                  section.total / section.calls, section.longest);
    report += line;
  }
  return report;
}

}  // namespace Plim
