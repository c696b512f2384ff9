/*
 * Runs FrameTiming against a simulated display and clock, so that many seconds pass without any
 * real waiting. RunUntil asks for the next action, charges its cost to `time` and counts updates
 * and frames. The tests then compare the counts with a pace of one update every 10 ms, with and
 * without pacing by the display.
 */
#include "framework/app/frame_timing.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

namespace Plim {
namespace {

// A program on a display that holds each frame back until its next refresh. The clock is about to wrap.
struct Simulation {
  explicit Simulation(double refresh_rate) : refresh_time(1000 / refresh_rate) {}

  void RunUntil(double end) {
    while (time < end) {
      switch (timing.Next(Clock())) {
        case FrameTiming::Action::update:
          time += 0.2;
          ++updates;
          most_in_a_row = std::max(most_in_a_row, ++in_a_row);
          break;
        case FrameTiming::Action::draw:
          if (holds_frames)
            time = (static_cast<int>(time / refresh_time) + 1) * refresh_time;
          else
            time += 1;
          // The share of updates that each frame claims to stand for must add up to the updates
          // really made.
          fraction += timing.UpdatesInFrame();
          ++updates_a_frame[in_a_row];
          in_a_row = 0;
          break;
        case FrameTiming::Action::wait:
          time += timing.TimeToWait();
          break;
      }
    }
  }
  std::uint32_t Clock() const { return start + static_cast<std::uint32_t>(time); }

  // The clock passes its largest value after 2001 ms, so each test runs across the wrap.
  static constexpr std::uint32_t start = 0xFFFFFFFF - 2000;
  double refresh_time;
  bool holds_frames = true;
  double time = 0;
  FrameTiming timing{start};
  int updates = 0;
  int in_a_row = 0;
  int most_in_a_row = 0;
  double fraction = 0;
  std::map<int, int> updates_a_frame;
};

TEST(FrameTiming, UpdatesAreSteadyOnEveryDisplay) {
  for (const double rate : {24.0, 60.0, 100.0, 144.0, 240.0}) {
    SCOPED_TRACE(rate);
    Simulation program(rate);
    program.RunUntil(10'000);
    EXPECT_NEAR(program.updates, 1000, 5);

    program.time += 5000;  // somebody holds the window's title bar
    program.updates = 0;
    program.RunUntil(25'000);
    // Ten seconds give 1000 updates and the 200 ms another 20. They must be spread over several
    // frames, as no frame may have more than 9.
    EXPECT_NEAR(program.updates, 1020, 6) << "200 ms of the stall are made up for";
    EXPECT_LE(program.most_in_a_row, 9);
  }
}

// What it is said to be; it may as well be a little quicker or slower, or hold nothing back at all.
TEST(FrameTiming, FramesOfADisplayStandForEqualTimes) {
  for (const double rate : {59.5, 60.0, 60.5, 75.0, 30.0, 0.0}) {
    SCOPED_TRACE(rate);
    Simulation program(rate > 0 ? rate : 60);
    program.holds_frames = rate > 0;
    program.timing.PaceByDisplay(60);
    program.RunUntil(20'000);
    // Updates follow the frames near 60 Hz: 59.5 Hz gives 1190 frames in 20 seconds and, at 5
    // updates for 3 frames, about 1983 updates. Hence the wider tolerance.
    EXPECT_NEAR(program.updates, 2000, program.holds_frames ? 25 : 2);
    EXPECT_NEAR(program.fraction, program.updates, 5);
    if (rate < 59 || rate > 61) continue;
    // The 1200 frames take 1, 2 and 2 updates in turn: 400 * 1 + 800 * 2 = 2000.
    EXPECT_NEAR(program.updates_a_frame[1], 400, 5);
    EXPECT_NEAR(program.updates_a_frame[2], 800, 10);
    EXPECT_LE(program.updates_a_frame.size(), 2u);
  }
  Simulation quick(144);
  quick.timing.PaceByDisplay(144);
  quick.RunUntil(10'000);
  EXPECT_NEAR(quick.updates, 1000, 10);
  // 1440 frames share 1000 updates, so 440 have none.
  EXPECT_NEAR(quick.updates_a_frame[0], 440, 10);
  EXPECT_EQ(quick.most_in_a_row, 1);
}

TEST(FrameTiming, TheGameRunsFasterSlowerOrNotAtAll) {
  Simulation program(60);
  program.timing.SetUpdateMultiplier(2);
  program.RunUntil(5000);
  EXPECT_NEAR(program.updates, 1000, 10);

  program.timing.SetUpdateMultiplier(0.05);
  program.updates = 0;
  program.RunUntil(15'000);
  EXPECT_NEAR(program.updates, 50, 2);

  program.timing.SetUpdateMultiplier(0);
  program.updates = 0;
  program.RunUntil(20'000);
  EXPECT_EQ(program.updates, 0);
  program.timing.SetUpdateMultiplier(1);
  program.RunUntil(20'100);
  // 100 ms are worth 10 updates; the five seconds at multiplier 0 must not be made up for.
  EXPECT_LE(program.updates, 11);
}

}  // namespace
}  // namespace Plim
