/*
 * Crashes child processes on purpose in several ways and reads what they leave behind. Each crash
 * runs in a forked child, so that the test program outlives it; the child installs the crash
 * report and fails, and the parent checks the signal, the cause at the start of the report and the
 * place in its stack. Further tests ask for the call stack without a crash and let watched threads
 * end normally.
 */
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "platform/files.h"
#include "platform/system.h"
#include "platform/text.h"
#include "temporary_folder.h"

// Without inlining the function keeps a frame of its own, and without the sanitizers' checks
// nothing steps in before the fault itself happens.
#define FAULTY __attribute__((noinline, no_sanitize("address", "undefined")))

namespace platform {
namespace {

// volatile makes the compiler read the pointers at run time, so it can't conclude that they are
// null and drop the access.
int* volatile no_number = nullptr;
void (*volatile no_function)() = nullptr;
volatile int changed = 0;

FAULTY void write_to_nothing() {
  *no_number = 1;
}
FAULTY void call_nothing() {
  no_function();
  // Work after the call keeps it from becoming a jump, which would take this function off the
  // stack.
  changed = 1;
}
FAULTY void give_up() {
  std::abort();
}
FAULTY void throw_uncaught() {
  throw std::runtime_error("the lamp is out");
}
FAULTY void recurse_forever() {
  volatile char room[1000];
  room[changed] = 1;
  if (changed == 0) recurse_forever();
  // Reading the array after the call keeps the recursion from being turned into a loop.
  changed = room[changed];
}

// How many bytes into the function the nearest place of the report's stack lies.
std::uintptr_t distance_in_stack(const std::string& report, void (*function)()) {
  Dl_info module;
  dladdr(reinterpret_cast<void*>(function), &module);
  const auto start =
      reinterpret_cast<std::uintptr_t>(function) - reinterpret_cast<std::uintptr_t>(module.dli_fbase);
  const std::string program = program_file() + "+0x";
  std::uintptr_t nearest = UINTPTR_MAX;
  std::istringstream lines(report.substr(report.find("\nStack:\n")));
  for (std::string line; std::getline(lines, line);) {
    if (!line.starts_with(program)) continue;
    // Places before the function wrap round to huge numbers in unsigned arithmetic, so they lose
    // to one inside it.
    nearest = std::min(nearest, std::stoul(line.substr(program.size()), nullptr, 16) - start);
  }
  return nearest;
}

TEST(CrashReport, TellsTheCauseAndThePlaceAndKeepsTheSignal) {
  const struct {
    void (*crash)();
    int signal;
    std::string cause;
    std::string name;
  } cases[] = {
      {write_to_nothing, SIGSEGV, "Access to memory that isn't there: 0x0\n", "write_to_nothing"},
      {call_nothing, SIGSEGV, "Access to memory that isn't there: 0x0\n", "call_nothing"},
      {recurse_forever, SIGSEGV, "Access to memory that isn't there: 0x", "recurse_forever"},
      {give_up, SIGABRT, "The program gave up\n", "give_up"},
      {throw_uncaught, SIGABRT, "The program gave up\nUncaught std::runtime_error: the lamp is out\n",
       "throw_uncaught"},
  };
  const TemporaryFolder folder;
  const std::string file = folder / "crash.txt";
  for (const bool on_other_thread : {false, true}) {
    for (const auto& [crash, signal, cause, name] : cases) {
      if (crash == throw_uncaught && !on_other_thread) continue;  // the test's frame catches it
      const pid_t child = fork();
      if (child == 0) {
        const rlimit no_core{0, 0};
        setrlimit(RLIMIT_CORE, &no_core);
        if (!freopen("/dev/null", "w", stderr)) _exit(1);
        // The first path lies in a folder that doesn't exist, so the report has to go to the
        // second.
        install_crash_report({folder / "missing/crash.txt", file});
        if (on_other_thread) {
          std::thread([crash = crash] {
            watch_this_thread();
            crash();
          }).join();
        } else {
          crash();
        }
        // Reached if the crash didn't end the process. _exit skips the cleanup that belongs to the
        // parent, and WIFSIGNALED is then false there.
        _exit(0);
      }
      int status = 0;
      waitpid(child, &status, 0);
      ASSERT_TRUE(WIFSIGNALED(status)) << cause << WEXITSTATUS(status);
      EXPECT_EQ(WTERMSIG(status), signal) << cause;
      const std::string report = read_file(file).value_or("");
      EXPECT_TRUE(report.starts_with(cause)) << report;
      EXPECT_LT(distance_in_stack(report, crash), 200u) << report;
      EXPECT_THAT(with_function_names(report), testing::HasSubstr("::" + name + "()+0x"));
      // Otherwise the next case could pass on an old report.
      delete_file(file);
    }
  }
  EXPECT_TRUE(exists(folder / "platform_tests.dmp"));
  EXPECT_TRUE(exists(folder / "platform_tests.prev.dmp")) << "the crash before";
}

TEST(CrashReport, TheStackCanBeToldAtAnyTime) {
  // GoogleTest puts the test's name into the class whose TestBody runs here.
  EXPECT_THAT(call_stack(), testing::HasSubstr("TheStackCanBeToldAtAnyTime"));
}

struct Place {
  int x;
  float y;
};

FAULTY std::string tell_stack(int count, bool* is_lit, const std::string& name, const char* word,
                              Place place) {
  const std::string stack = call_stack();
  // Using the arguments after the call keeps their values alive while the stack is told.
  changed = count + *is_lit + static_cast<int>(name.size()) + *word + place.x;
  return stack;
}

TEST(CrashReport, TheStackTellsWhatFunctionsWereCalledWith) {
  bool is_lit = true;
  const std::string stack = tell_stack(-42, &is_lit, "lantern", "attic", {3, 2.5F});
  EXPECT_THAT(stack,
              testing::MatchesRegex(
                  "platform::.*::tell_stack\\(int count = -42, bool\\* is_lit = 0x[0-9a-f]+ \\(true\\), "
                  "string& name = 0x[0-9a-f]+ \\(\"lantern\"\\), char\\* word = \"attic\", "
                  "Place place = \\{3, 2.5\\}\\);\n.*"));
}

TEST(CrashReport, AWatchedThreadEndsInPeace) {
  for (int i = 0; i < 20; ++i) std::thread(watch_this_thread).join();
}

}  // namespace
}  // namespace platform
