#include "platform/message_box.h"

#include <gmock/gmock.h>

#include <chrono>
#include <future>
#include <thread>

#include "platform/virtual_screen.h"
#include "platform/window.h"

namespace platform {
namespace {

TEST(MessageBoxTest, WithoutADisplayTheTextIsPrintedAndTheFirstButtonAnswers) {
  unsetenv("DISPLAY");
  unsetenv("WAYLAND_DISPLAY");
  ::testing::internal::CaptureStderr();
  const MessageAnswer answer = show_message("Attic", "The door is stuck", MessageButtons::yes_no);
  const std::string printed = ::testing::internal::GetCapturedStderr();
  EXPECT_EQ(answer, MessageAnswer::yes);
  EXPECT_THAT(printed, ::testing::HasSubstr("Attic: The door is stuck"));
}

TEST(MessageBoxTest, TheMainThreadShowsTheBoxOfAnother) {
  const VirtualScreen screen(800, 600);
  auto answer = std::async(
      std::launch::async, [] { return show_message("Attic", "Go on?", MessageButtons::retry_cancel, true); });
  const auto answered = [&](int wait) {
    return answer.wait_for(std::chrono::milliseconds(wait)) == std::future_status::ready;
  };
  std::thread player([&] {
    while (!answered(100)) screen.act("key Escape");
  });
  while (!answered(1)) show_waiting_messages();
  player.join();
  EXPECT_EQ(answer.get(), MessageAnswer::cancel);
}

}  // namespace
}  // namespace platform
