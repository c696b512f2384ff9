/*
 * Times nested sections in two threads at once and checks the written report. A measure runs from
 * its construction to the end of its scope, and its section is listed two spaces deeper than the
 * one open around it in the same thread. The report goes to profile.log in the current folder, so
 * the test moves to a temporary folder and back.
 */
#include "lib/profiler.h"

#include <gtest/gtest.h>

#include <sstream>
#include <thread>

#include "platform/clock.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno {
namespace {

void work(int times) {
  for (int i = 0; i < times; ++i) {
    const ProfileTimeMeasure measure("work");
    platform::sleep_ms(10);
  }
}

// Seconds in the section whose line starts so; -1 when it isn't listed, or not with these calls.
double listed_time(const std::string& report, const std::string& section, const std::string& calls) {
  std::istringstream lines(report);
  for (std::string line; std::getline(lines, line);) {
    const std::string label = ". time: ";
    const auto time = line.find(label);
    // The leading spaces belong to the section, so "  work" of the worker doesn't match the deeper
    // "      work".
    if (line.starts_with(section + ": ") && time != line.npos && line.find(calls) != line.npos)
      return std::stod(line.substr(time + label.size()));
  }
  return -1;
}

TEST(Profiler, CountsNestedSectionsOfTwoThreads) {
  const TemporaryFolder folder;
  const auto current = std::filesystem::current_path().string();
  ASSERT_TRUE(platform::set_current_folder(folder.path()));
  profiler_reset();
  const ProfileTimeMeasure main("main");
  std::thread worker([] { work(10); });
  {
    const ProfileTimeMeasure outer("outer");
    work(20);
    // Too short to be listed, yet marked still stands a level below it: main has 2 spaces, outer
    // 4, brief 6 and marked 8.
    const ProfileTimeMeasure brief("brief");
    const ProfileTimeMeasure marked("marked", true);
    // The third argument has this listed at the top level, though it is opened innermost.
    const ProfileTimeMeasure reading("reading", true, true);
  }
  worker.join();

  // The second round shows that writing a report doesn't reset the counts.
  for (int repetition = 0; repetition < 2; ++repetition) {
    profiler_write_report(1);
    const auto report = platform::read_file("profile.log").value_or("");
    SCOPED_TRACE(report);
    EXPECT_TRUE(report.starts_with("Time lost on profile: "));
    const double in_main = listed_time(report, "  main", ". n: 1. ");
    const double in_outer = listed_time(report, "    outer", ". n: 1. ");
    const double in_inner = listed_time(report, "      work", ". n: 20. ");
    const double in_worker = listed_time(report, "  work", ". n: 10. ");
    EXPECT_GE(in_inner, 0.2);
    EXPECT_NEAR(in_outer, in_inner, 0.02);
    EXPECT_GE(in_main, in_outer);
    EXPECT_GE(in_worker, 0.1);
    // A sum over both threads, not elapsed time: about 0.2 s of main plus 0.1 s of the worker.
    EXPECT_NEAR(listed_time(report, "all", ""), in_main + in_worker, 0.02);
    EXPECT_EQ(report.find("brief"), report.npos);
    EXPECT_GE(listed_time(report, "        marked", ". n: 1. "), 0);
    EXPECT_GE(listed_time(report, "  reading", ". n: 1. "), 0);
  }
  platform::set_current_folder(current);
}

}  // namespace
}  // namespace zarno
