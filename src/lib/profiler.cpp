/*
 * Times nested sections and adds them up in one tree that all threads share under a mutex. A
 * measure's constructor finds or makes its node below the node of the thread's innermost open
 * measure, and its destructor adds the elapsed time and makes the outer measure innermost again,
 * so measures of one thread must end in the reverse order of their start. The cost of measuring is
 * kept apart from the sections' time. A report works on a copy of the tree in which open sections
 * are credited up to now and that cost is taken out.
 */
#include "lib/profiler.h"

#include <algorithm>
#include <iomanip>
#include <list>
#include <locale>
#include <mutex>
#include <sstream>
#include <vector>

#include "lib/log.h"
#include "platform/clock.h"
#include "platform/files.h"

namespace zarno {

// One section below the sections it was opened in. Times are counts of the clock.
struct ProfileNode {
  const char* name;
  std::int64_t time = 0;
  std::int64_t overhead = 0;  // spent on measuring
  int calls = 0;
  bool is_marked = false;
  bool holds_marked = false;
  // Open measures point at their nodes, so a node must stay where it is while siblings are added,
  // which a list grants and a vector would not.
  std::list<ProfileNode> children = {};  // in the order they were first opened

  ProfileNode& child(const char* section) {
    for (auto& node : children)
      if (node.name == section) return node;
    return children.emplace_back(section);
  }
};

namespace {

// The end of this thread's chain of open measures, linked through outer_; null when none is open.
thread_local ProfileTimeMeasure* innermost = nullptr;

// The average of many readings, since one may be too short for the clock to show. The whole
// division gives 0 when they take less than 100 counts together.
std::int64_t cost_of_reading_the_clock() {
  constexpr int times = 100;
  const auto start = platform::clock_count();
  for (int i = 0; i < times; ++i) platform::clock_count();
  return (platform::clock_count() - start) / times;
}

// Zeroes the counters but keeps the nodes, as open measures still point at them; the marks stay
// too.
void clear(ProfileNode& node) {
  node.time = node.overhead = node.calls = 0;
  for (auto& child : node.children) clear(child);
}

// Takes the measuring of the inner sections out of the outer ones' time.
std::int64_t settle_overhead(ProfileNode& node) {
  std::int64_t inner = 0;
  for (auto& child : node.children) inner += settle_overhead(child);
  // A node's own overhead arises outside its timed span, so only the inner ones' is subtracted.
  // With a time of 100, an own overhead of 2 and children that lost 5, the time becomes 95 and 7
  // is handed to the outer node. The clock's cost is an estimate, hence the floor of 0.
  node.time = std::max<std::int64_t>(node.time - inner, 0);
  return node.overhead += inner;
}

double seconds(std::int64_t counts) {
  return static_cast<double>(counts) / platform::clock_frequency;
}

double percent(std::int64_t part, std::int64_t whole) {
  return whole ? 100.0 * static_cast<double>(part) / static_cast<double>(whole) : 0;
}

void list_line(std::ostream& out, const ProfileNode& node, double share, const std::string& indent) {
  out << indent << node.name << ": " << share << '%';
  if (!node.children.empty()) {
    std::int64_t inner = 0;
    for (const auto& child : node.children) inner += child.time;
    // In brackets stands how much of this section's time its direct children explain.
    out << '[' << percent(inner, node.time) << ']';
  }
  out << ". time: " << seconds(node.time);
  // The average is in milliseconds, the time in seconds. The root is never called, and after a
  // reset other nodes may have no calls either.
  if (node.calls > 0) out << ". n: " << node.calls << ". average: " << seconds(node.time) * 1000 / node.calls;
  out << '\n';
}

void list(std::ostream& out, const ProfileNode& node, std::int64_t whole, float threshold,
          const std::string& indent) {
  const double share = percent(node.time, whole);
  const bool is_listed = share >= threshold;
  if (is_listed || node.is_marked) list_line(out, node, share, indent);
  // A section below the threshold is still searched when a marked one was opened inside it, so
  // that one shows up even if the sections around it are left out.
  if (!is_listed && !node.holds_marked) return;
  for (const auto& child : node.children) list(out, child, whole, threshold, indent + "  ");
}

}  // namespace

struct Profile {
  std::mutex mutex;
  ProfileNode root{"all"};
  std::vector<ProfileTimeMeasure*> open;
  const std::int64_t clock_cost = cost_of_reading_the_clock();

  void start(ProfileTimeMeasure& measure, const char* section, bool marked, bool top_level) {
    const auto begin = platform::clock_count();
    const std::lock_guard lock(mutex);
    measure.node_ = &(measure.outer_ && !top_level ? *measure.outer_->node_ : root).child(section);
    if (marked) {
      measure.node_->is_marked = true;
      // The root belongs to no measure, so this walk doesn't reach it and it is marked separately.
      for (auto* outer = measure.outer_; outer; outer = outer->outer_) outer->node_->holds_marked = true;
      root.holds_marked = true;
    }
    ++measure.node_->calls;
    open.push_back(&measure);
    // Read last, so that waiting for the lock and finding the node count as overhead and not as
    // the section's time.
    measure.start_ = platform::clock_count();
    measure.node_->overhead += measure.start_ - begin + clock_cost;
  }

  void stop(ProfileTimeMeasure& measure) {
    // Read before the lock is taken, so that waiting for it isn't counted as the section's time.
    const auto end = platform::clock_count();
    const std::lock_guard lock(mutex);
    measure.node_->time += end - measure.start_;
    // Searches from the back, where the newest measures are. The base of a reverse iterator lies
    // one behind its element, hence the step further. The measure must be in the list.
    open.erase(std::next(std::find(open.rbegin(), open.rend(), &measure)).base());
    measure.node_->overhead += platform::clock_count() - end;
  }

  void reset() {
    const std::lock_guard lock(mutex);
    clear(root);
    const auto now = platform::clock_count();
    for (auto* measure : open) {
      measure->node_->calls = 1;
      // Time before the reset must not be added when the section ends.
      measure->start_ = now;
    }
  }

  // The tree as it stands now, open sections included.
  ProfileNode snapshot() {
    const std::lock_guard lock(mutex);
    const auto now = platform::clock_count();
    for (auto* measure : open) {
      measure->node_->time += now - measure->start_;
      // The time up to now has just been added; without the new start, stop() or the next snapshot
      // would add it again.
      measure->start_ = now;
    }
    return root;
  }
};

namespace {

Profile& profile() {
  static Profile profile;
  return profile;
}

}  // namespace

ProfileTimeMeasure::ProfileTimeMeasure(const char* section, bool marked, bool top_level) : outer_(innermost) {
  profile().start(*this, section, marked, top_level);
  innermost = this;
}

ProfileTimeMeasure::~ProfileTimeMeasure() {
  innermost = outer_;
  profile().stop(*this);
}

void profiler_reset() {
  profile().reset();
}

std::string profiler_report(float threshold) {
  auto root = profile().snapshot();
  const auto lost = settle_overhead(root);
  // Nothing times the root, so it gets the sum of the top sections once their overhead is out.
  // This is the whole that shares refer to, and with several threads it can exceed the time that
  // passed.
  for (const auto& section : root.children) root.time += section.time;
  std::ostringstream report;
  // Keeps the decimal point whatever the global locale is.
  report.imbue(std::locale::classic());
  report << "Time lost on profile: " << seconds(lost) << '\n' << std::fixed << std::setprecision(2);
  list(report, root, root.time, threshold, "");
  return std::move(report).str();
}

void profiler_write_report(float threshold) {
  if (!platform::replace_file("profile.log", profiler_report(threshold)))
    log_error("Can't write profile.log");
}

}  // namespace zarno
