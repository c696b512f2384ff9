/*
 * Feeds single events to a ScreenSaver and checks which of them end it.
 */
#include "framework/app/screen_saver.h"

#include <gtest/gtest.h>

namespace Plim {
namespace {

TEST(ScreenSaver, EndsWithTheFirstKeyOrARealMoveOfTheMouse) {
  using platform::EventKind;
  ScreenSaver saver;
  EXPECT_FALSE(saver.IsEndedBy({.kind = EventKind::focus_gained}));
  // Repeated positions and a drift from 5 to 8 are no real move yet; 9 is.
  for (const int x : {5, 5, 6, 7, 7, 8})
    EXPECT_FALSE(saver.IsEndedBy({.kind = EventKind::mouse_move, .x = x}));
  EXPECT_TRUE(saver.IsEndedBy({.kind = EventKind::mouse_move, .x = 9}));
  EXPECT_TRUE(ScreenSaver().IsEndedBy({.kind = EventKind::key_down}));
}

}  // namespace
}  // namespace Plim
