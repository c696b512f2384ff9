/*
 * Checks who answers a message box: a key press, a request to end, or nobody at all. With a
 * VirtualScreen the boxes are really shown, and another thread or process plays the user while the
 * main thread shows them. Without a display or with a file to write to, show_message returns at
 * once with a fixed answer.
 */
#include "platform/message_box.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <future>
#include <thread>

#include "platform/files.h"
#include "platform/virtual_screen.h"
#include "platform/window.h"
#include "temporary_folder.h"

namespace platform {
namespace {

TEST(MessageBoxTest, WithoutADisplayTheTextIsPrintedAndTheFirstButtonAnswers) {
  // Both have to go, for either one would lead to a display.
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
  // Escape is pressed again every 100 ms, since a key sent before the box is there would be lost.
  // Meanwhile the main thread has to keep showing waiting messages, or the asking thread would get
  // no answer.
  std::thread player([&] {
    while (!answered(100)) screen.act("key Escape");
  });
  while (!answered(1)) show_waiting_messages();
  player.join();
  EXPECT_EQ(answer.get(), MessageAnswer::cancel);
}

TEST(MessageBoxTest, ClosesWhenTheProgramIsAskedToEnd) {
  const VirtualScreen screen(800, 600);
  name_message_button(MessageAnswer::no, "Lieber nicht");
  // A handler can't capture anything, and this is the type it may write.
  static volatile sig_atomic_t asked = 0;
  std::signal(SIGTERM, [](int) { asked = 1; });
  // A process of its own: where a thread allocates, the sanitizer can hang the box that forks meanwhile.
  const pid_t desktop = fork();
  if (desktop == 0) {
    // If the test dies, the child dies with it and doesn't wait for a box forever.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    // Black in the middle of the screen means that no box is there yet; a signal sent earlier
    // would miss it.
    while (screen.look(400, 240, 1, 1).front() == 0)
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
    kill(getppid(), SIGTERM);
    _exit(0);
  }
  EXPECT_EQ(show_message("Attic", "Leave?", MessageButtons::yes_no), MessageAnswer::no);
  waitpid(desktop, nullptr, 0);
  // The box closed, and yet the program's own handler ran: the signal wasn't swallowed.
  EXPECT_EQ(asked, 1);
  std::signal(SIGTERM, SIG_DFL);
}

TEST(MessageBoxTest, WithoutAnybodyThereTheyAreWrittenDown) {
  const TemporaryFolder folder;
  write_messages_to(folder / "errors.txt");
  // Written messages are answered with ok, even where the buttons were yes and no.
  EXPECT_EQ(show_message("Attic", "The door is stuck", MessageButtons::yes_no), MessageAnswer::ok);
  EXPECT_EQ(show_message("Attic", "It is dark"), MessageAnswer::ok);
  write_messages_to("");
  // One line for each message, in order; the title "Attic" isn't written.
  EXPECT_THAT(*read_file(folder / "errors.txt"),
              ::testing::MatchesRegex("The door is stuck ..:..:.. [0-9]+\nIt is dark ..:..:.. [0-9]+\n"));
}

}  // namespace
}  // namespace platform
