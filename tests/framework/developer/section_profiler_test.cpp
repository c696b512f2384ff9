#include "framework/developer/section_profiler.h"

#include <gmock/gmock.h>

#include <thread>

namespace Plim {
namespace {

TEST(SectionProfiler, TimesTheOutermostRunsByName) {
  SectionProfiler profiler;
  profiler.Begin("early");
  profiler.Start();
  profiler.End("early");
  for (const int run : {0, 1}) {
    profiler.Begin("step");
    profiler.Begin("step");
    std::this_thread::sleep_for(std::chrono::milliseconds(run * 30));
    profiler.End("step");
    profiler.End("step");
  }
  profiler.Stop();
  EXPECT_THAT(
      profiler.Report(),
      ::testing::MatchesRegex("Total Time: [0-9.]+\nstep \\(4 calls, %[0-9.]+ time\\): [3-9][0-9]+\\.[0-9]+ "
                              "\\([0-9.]+ avg, [3-9][0-9]+\\.[0-9]+ longest\\)\n"));
}

}  // namespace
}  // namespace Plim
