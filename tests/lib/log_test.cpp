/*
 * Checks the log as a program leaves it behind, from records of several threads to the report
 * after an error or a crash. Most tests copy this very program into a folder of its own through
 * Program, start one of the disabled tests there and read the files and the output afterwards. The
 * crash test forks instead and looks at the report the child wrote while dying.
 */
#include "lib/log.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <sstream>
#include <thread>

#include "lib/exception.h"
#include "platform/files.h"
#include "platform/system.h"
#include "temporary_folder.h"

namespace zarno {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;

// What a started program does; the tests below look at the log it leaves.
TEST(DISABLED_Program, LogsFromTwoThreads) {
  LogChannel chatty("Chatty"), quiet("Quiet");
  const auto inner = [&] {
    quiet.record() << "inner" << std::endl;
    return true;
  };
  const auto talk = [&] {
    // inner writes a record of its own while the outer one is still being put together on the same
    // thread. WritesEveryRecordWhole checks that neither breaks the other.
    for (int i = 0; i < 500; ++i) log_with_prefix(chatty, "outer ") << i << '\n' << inner();
  };
  std::thread other(talk);
  talk();
  other.join();
}

TEST(DISABLED_Program, EndsWithAnError) {
  for (int i = 0; i < 10; ++i) log_info(std::to_string(i));
  // The ü takes two bytes in UTF-8, and the line is longer than the report prints:
  // EndsAnErrorReport expects only the first 255 characters.
  log_info(std::string(257, 'x') + "\u00fc and more");
  try {
    throw_runtime_error("The attic is locked", {});
  } catch (const std::exception& exception) {
    EXPECT_EQ(report_exception(exception), 0);
  }
}

// This program under another name, in a folder of its own, run as a user who can't write where he mustn't.
class Program {
 public:
  Program() {
    // The other user has to pass through this folder to reach the two inside, which are then
    // opened for writing.
    fs::permissions(folder_.path(), fs::perms(0755));
    fs::create_directories(program_folder());
    fs::create_directory(user_folder());
    fs::permissions(user_folder(), fs::perms(0777));
    fs::permissions(program_folder(), fs::perms(0777));
    // On Linux this link leads to the running program. The copy's name decides the log's: attic
    // writes attic.log.
    fs::copy_file("/proc/self/exe", program_folder() + "/attic");
  }

  std::string program_folder() const { return folder_ / "program"; }
  std::string user_folder() const { return folder_ / "user"; }

  void run(const std::string& action) const {
    // Root may write even in read-only folders, which would make the test of such a folder
    // worthless, so the program then runs as user 65534.
    const std::string as_user = geteuid() == 0 ? "setpriv --reuid=65534 --clear-groups " : "";
    // Without a display no window can open and wait for an answer, and XDG_DATA_HOME turns the
    // user's folder to the one made here.
    const auto command =
        "cd " + program_folder() + " && unset DISPLAY WAYLAND_DISPLAY && XDG_DATA_HOME=" + user_folder() +
        " " + as_user + "./attic --gtest_also_run_disabled_tests --gtest_filter=DISABLED_Program." + action +
        " >" + folder_ / "output" + " 2>&1";
    ASSERT_EQ(std::system(command.c_str()), 0) << output();
  }
  std::string output() const { return platform::read_file(folder_ / "output").value_or(""); }

  std::vector<std::string> files() const {
    std::vector<std::string> names;
    for (const auto& entry : platform::list_folder(program_folder())) names.push_back(entry.name);
    return names;
  }

 private:
  TemporaryFolder folder_;
};

int count_of(const std::string& text, const std::string& line) {
  int count = 0;
  for (auto at = text.find(line); at != text.npos; at = text.find(line, at + 1)) ++count;
  return count;
}

TEST(Log, WritesEveryRecordWhole) {
  const Program program;
  program.run("LogsFromTwoThreads");
  std::istringstream log(platform::read_file(program.program_folder() + "/attic.log").value_or(""));
  int outer = 0, inner = 0;
  for (std::string line, next; std::getline(log, line);) {
    if (line == "[Quiet] inner") {
      ++inner;
    } else if (line.starts_with("[Chatty] ")) {
      ASSERT_THAT(line, MatchesRegex("\\[Chatty\\] outer [0-9]+"));
      ASSERT_TRUE(std::getline(log, next));
      // The second line of a record is indented by the nine characters of "[Chatty] ". It has to
      // follow directly, with no record of the other thread in between.
      ASSERT_EQ(next, "         true");
      ++outer;
    } else {
      ASSERT_TRUE(line.starts_with("[zarno.io] ")) << line;
    }
  }
  // Two threads with 500 rounds each.
  EXPECT_EQ(outer, 1000);
  EXPECT_EQ(inner, 1000);
}

TEST(Log, ObeysTheFilterFileAndKeepsOneOldLog) {
  const Program program;
  platform::replace_file(program.program_folder() + "/attic.log.ini", "[Quiet]\r\n-\r\n");
  // Three runs but only two logs: the second run's log takes the place of the first one's under
  // attic.prev.log.
  for (int run = 0; run < 3; ++run) program.run("LogsFromTwoThreads");
  EXPECT_THAT(program.files(), ElementsAre("attic", "attic.log", "attic.log.ini", "attic.prev.log"));
  for (const auto* name : {"/attic.log", "/attic.prev.log"}) {
    const auto log = platform::read_file(program.program_folder() + name).value_or("");
    EXPECT_EQ(count_of(log, "[Chatty]"), 1000);
    EXPECT_EQ(count_of(log, "[Quiet]"), 0);
  }
}

TEST(Log, GoesToTheUsersFolderWhenTheProgramsIsReadOnly) {
  const Program program;
  fs::permissions(program.program_folder(), fs::perms(0555));
  program.run("LogsFromTwoThreads");
  // Writing is allowed again before the checks, so that the folder can be emptied when the test
  // ends.
  fs::permissions(program.program_folder(), fs::perms(0755));
  EXPECT_THAT(program.files(), ElementsAre("attic"));
  EXPECT_TRUE(platform::exists(program.user_folder() + "/attic/attic.log"));
}

TEST(Log, EndsAnErrorReport) {
  const Program program;
  program.run("EndsWithAnError");
  EXPECT_THAT(program.output(), HasSubstr("std::runtime_error"));
  // Of the twelve log entries the report repeats the last seven, beginning with 5 and ending with
  // the exception itself.
  EXPECT_THAT(program.output(),
              HasSubstr("The attic is locked\n\nRecent log entries (\"" + program.program_folder() +
                        "/attic.log\"):\n" + "[] 5\n[] 6\n[] 7\n[] 8\n[] 9\n[] " + std::string(255, 'x') +
                        "\n" + "[exception] error: std::runtime_error\n" + std::string(23, ' ') + "\n" +
                        std::string(23, ' ') + "The attic is locked\n"));
}

// The signal meets the thread wherever it is, mostly with the log's lock in its hands.
TEST(Log, ACrashWhileWritingIsReported) {
  const TemporaryFolder folder;
  for (int i = 0; i < 10; ++i) {
    const std::string file = folder / std::to_string(i);
    const pid_t child = fork();
    if (child == 0) {
      // A child that hangs is ended by SIGALRM after 20 seconds. The parent then sees the wrong
      // signal and fails, where it would otherwise wait forever.
      alarm(20);
      platform::install_crash_report({file});
      std::atomic<bool> writing = false;
      std::thread writer([&] {
        platform::watch_this_thread();
        log_info("busy");
        writing = true;
        while (true) log_info("busy");
      });
      while (!writing) usleep(1000);
      // Gives the writer time to get well into its loop, so that each of the ten children is hit
      // at another point.
      usleep(20'000);
      // Sends the signal to the writer and not to the process as a whole, as the report has to
      // show log_info on that thread's stack. pause keeps the child from running on into the
      // parent's part.
      pthread_kill(writer.native_handle(), SIGSEGV);
      pause();
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGSEGV) << status;
    EXPECT_THAT(platform::with_function_names(platform::read_file(file).value_or("")), HasSubstr("log_info"));
  }
}

}  // namespace
}  // namespace zarno
