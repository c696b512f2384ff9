#include "lib/exception.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <stdexcept>

namespace zarno {
namespace {

TEST(Exception, ADeveloperCanBeAskedBeforeItIsThrown) {
  // Without a display the question is printed, and nobody is there to debug.
  unsetenv("DISPLAY");
  unsetenv("WAYLAND_DISPLAY");
  testing::internal::CaptureStderr();
  ask_at_failures(true);
  EXPECT_THROW(throw_runtime_error("The door is stuck"), std::runtime_error);
  ask_at_failures(false);
  EXPECT_THROW(throw_runtime_error("The lamp is out"), std::runtime_error);
  const std::string printed = testing::internal::GetCapturedStderr();
  EXPECT_THAT(printed, testing::HasSubstr("Assertion failed!: The door is stuck"));
  EXPECT_THAT(printed, testing::HasSubstr("exception_test.cpp\nLine:     "));
  EXPECT_THAT(printed, testing::Not(testing::HasSubstr("lamp")));
}

}  // namespace
}  // namespace zarno
