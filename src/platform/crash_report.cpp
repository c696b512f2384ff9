/*
 * Writes a readable report and a stack dump when the program crashes, then may start another
 * program that is given the report's path. install_crash_report() does beforehand whatever needs
 * memory: it fixes the file names, loads the backtrace library and sets up a spare stack. An
 * uncaught exception takes the same way: report_uncaught() notes its text and aborts, and SIGABRT
 * leads into report_crash(). The handler ends by raising the signal again, so the process still
 * dies of its real cause.
 */
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <link.h>
#include <signal.h>
#include <ucontext.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <filesystem>
#include <list>
#include <memory>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/files.h"
#include "platform/stack_dump.h"
#include "platform/system.h"

// What runs in the signal handler calls nothing that allocates or locks: the crash may have come in the midst
// of either.

namespace platform {
namespace {

struct Cause {
  int signal;
  const char* name;
};

constexpr std::size_t most_frames = 512;

constexpr Cause causes[] = {{SIGSEGV, "Access to memory that isn't there"},
                            {SIGBUS, "Access to memory that can't be read"},
                            {SIGFPE, "Impossible calculation"},
                            {SIGILL, "Impossible instruction"},
                            {SIGABRT, "The program gave up"}};

// Plain arrays that are filled at installation, so the handler only has to read them. Index 0 is
// the first choice and 1 the place to fall back on.
struct Prepared {
  char report_files[2][4096];
  char dump_files[2][4096];
  char old_dump_files[2][4096];  // where the one of the last crash goes
  char program[4096];
  std::terminate_handler terminate;
};
Prepared prepared;

// A command line that stays where it is.
struct Command {
  explicit Command(std::vector<std::string> arguments) : words(std::move(arguments)) {
    words.insert(words.begin(), program_file());
    // Only after the last change to words, since a growing vector would move the strings and leave
    // these pointers dangling.
    for (std::string& word : words) pointers.push_back(word.data());
    // One slot for the report's file and the null that execv needs at the end. With one argument
    // there are four pointers, and the report goes into pointers[2].
    pointers.insert(pointers.end(), {nullptr, nullptr});
  }

  std::vector<std::string> words;
  std::vector<char*> pointers;  // the last but one is for the report's file
};
std::atomic<Command*> next_program;
char uncaught[1024];

// Formats into a buffer of its own without allocating. The rest is written by the destructor, so
// the object must be gone before anybody reads the file.
class Report {
 public:
  explicit Report(int descriptor) : descriptor_(descriptor) {}
  ~Report() { flush(); }
  Report(const Report&) = delete;
  Report& operator=(const Report&) = delete;

  Report& operator<<(const char* text) {
    while (*text) add(*text++);
    return *this;
  }
  Report& operator<<(std::uintptr_t number) {
    // Skips leading zeros but keeps the last digit: for 0x1f the shift falls from 60 to 4 and
    // gives "1" and "f", while 0 gives "0x0".
    int shift = 60;
    while (shift > 0 && number >> shift == 0) shift -= 4;
    *this << "0x";
    for (; shift >= 0; shift -= 4) add("0123456789abcdef"[number >> shift & 15]);
    return *this;
  }

 private:
  void add(char c) {
    if (length_ == sizeof buffer_) flush();
    buffer_[length_++] = c;
  }
  void flush() {
    const ssize_t written = write(descriptor_, buffer_, length_);
    static_cast<void>(written);  // there is nobody left to tell
    length_ = 0;
  }

  int descriptor_;
  std::size_t length_ = 0;
  char buffer_[512];
};

bool find_module(std::uintptr_t address, dl_find_object& module) {
  return _dl_find_object(reinterpret_cast<void*>(address), &module) == 0;
}

void write_place(Report& report, std::uintptr_t address) {
  dl_find_object module;
  if (find_module(address, module)) {
    const char* name = module.dlfo_link_map->l_name;
    // The main program's name is empty in the link map. The load address is subtracted, so
    // 0x7f0000001234 in a module loaded at 0x7f0000000000 becomes "+0x1234", the same in every
    // run.
    report << (*name ? name : prepared.program) << "+" << address - module.dlfo_link_map->l_addr << "\n";
  } else {
    report << address << "\n";
  }
}

#if defined(__x86_64__)
std::uintptr_t program_counter(ucontext_t& context) {
  auto& registers = context.uc_mcontext.gregs;
  const auto counter = static_cast<std::uintptr_t>(registers[REG_RIP]);
  dl_find_object module;
  if (find_module(counter, module)) return counter;
  // A call into nowhere: only from its caller on can the stack be followed.
  registers[REG_RIP] = *reinterpret_cast<const greg_t*>(registers[REG_RSP]);
  registers[REG_RSP] += sizeof(greg_t);
  return static_cast<std::uintptr_t>(registers[REG_RIP]);
}

void write_registers(Report& report, const ucontext_t& context) {
  // In the order of the gregs array, since the index is shared. Six go on a line.
  constexpr const char* names[] = {"r8",  "r9",  "r10", "r11", "r12", "r13", "r14", "r15", "rdi",
                                   "rsi", "rbp", "rbx", "rdx", "rax", "rcx", "rsp", "rip", "flags"};
  for (std::size_t i = 0; i < std::size(names); ++i) {
    report << names[i] << " " << static_cast<std::uintptr_t>(context.uc_mcontext.gregs[i])
           << (i % 6 == 5 ? "\n" : "  ");
  }
}
#else
std::uintptr_t program_counter(ucontext_t&) {
  // Matches no frame, so write_stack() shows the handler's own frames as well.
  return 0;
}
void write_registers(Report&, const ucontext_t&) {}
#endif

void write_stack(Report& report, std::uintptr_t crashed_at) {
  void* addresses[most_frames];
  const int count = backtrace(addresses, std::size(addresses));
  int first = 0;  // what lies above is this report's own
  for (int i = 0; i < count; ++i) {
    // When the place isn't found, first stays 0 and the whole stack is written.
    if (reinterpret_cast<std::uintptr_t>(addresses[i]) == crashed_at) first = i;
    if (first) break;
  }
  for (int i = first; i < count; ++i) {
    // A caller's address is that of the instruction after the call.
    write_place(report, reinterpret_cast<std::uintptr_t>(addresses[i]) - (i > first));
  }
}

// With nothing of this process but its output.
void start_next_program(char* report_file) {
  Command* const command = next_program;
  // Unlike fork, _Fork may be called in a signal handler and runs no fork handlers, such as the
  // one that ties a message box to its parent's life. The parent returns here, also when no
  // process could be made.
  if (!command || _Fork() != 0) return;
  // The blocked signals would otherwise be inherited by the new program.
  sigset_t none;
  sigemptyset(&none);
  sigprocmask(SIG_SETMASK, &none, nullptr);
  close_range(STDERR_FILENO + 1, ~0u, 0);
  command->pointers[command->pointers.size() - 2] = report_file;
  execv(command->pointers[0], command->pointers.data());
  _exit(127);
}

int open_new(const char* name) {
  return open(name, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
}

void report_crash(int signal, siginfo_t* information, void* context_pointer) {
  static std::atomic_flag reporting;
  while (reporting.test_and_set()) pause();  // another thread ends the process

  int place = 0;
  int file = open_new(prepared.report_files[place]);
  // The dump later goes to the same place as the report. If neither file opens, the report goes to
  // the error output, and there is no dump and no next program.
  if (file < 0) file = open_new(prepared.report_files[++place]);
  {
    Report report(file >= 0 ? file : STDERR_FILENO);
    for (const Cause& cause : causes) {
      if (cause.signal == signal) report << cause.name;
    }
    const bool has_address = signal == SIGSEGV || signal == SIGBUS;
    if (has_address) report << ": " << reinterpret_cast<std::uintptr_t>(information->si_addr);
    report << "\n"
           << uncaught << (gettid() == getpid() ? "On the main thread\n" : "On another thread\n")
           << "\nRegisters:\n";
    auto& context = *static_cast<ucontext_t*>(context_pointer);
    // Before program_counter(), which may change the context.
    write_registers(report, context);
    report << "\nStack:\n";
    write_stack(report, program_counter(context));
  }
  if (file >= 0) {
    // The report is complete by now, so a failure in the dump can't spoil it. The last crash's
    // dump is kept under its other name.
    rename(prepared.dump_files[place], prepared.old_dump_files[place]);
    write_stack_dump(open_new(prepared.dump_files[place]), *static_cast<ucontext_t*>(context_pointer));
    start_next_program(prepared.report_files[place]);
  }
  // Held back until this handler returns.
  ::signal(signal, SIG_DFL);
  raise(signal);
}

[[noreturn]] void report_uncaught() {
  if (const std::type_info* type = abi::__cxa_current_exception_type()) {
    const std::string name = readable_type_name(type->name());
    // Thrown again just to get at its text, which is cut off if it doesn't fit the buffer.
    try {
      throw;
    } catch (const std::exception& exception) {
      std::snprintf(uncaught, sizeof uncaught, "Uncaught %s: %s\n", name.c_str(), exception.what());
    } catch (...) {
      std::snprintf(uncaught, sizeof uncaught, "Uncaught %s\n", name.c_str());
    }
  }
  prepared.terminate();
  std::abort();
}

// A stack for the signal handler, for when the thread's own has run over.
class SpareStack {
 public:
  SpareStack() {
    stack_t spare{};
    spare.ss_sp = memory_.get();
    spare.ss_size = size_;
    sigaltstack(&spare, &before_);
  }
  ~SpareStack() { sigaltstack(&before_, nullptr); }
  SpareStack(const SpareStack&) = delete;
  SpareStack& operator=(const SpareStack&) = delete;

 private:
  // Declared before memory_, which is allocated with this size: the system's minimum plus 65536
  // bytes for the report's own calls.
  std::size_t size_ = static_cast<std::size_t>(sysconf(_SC_MINSIGSTKSZ)) + (64 << 10);
  std::unique_ptr<char[]> memory_ = std::make_unique<char[]>(size_);
  stack_t before_{};
};

}  // namespace

void watch_this_thread() {
  // A signal stack belongs to one thread, so each thread has to call this for itself. Further
  // calls change nothing, and the thread's end restores the former stack.
  thread_local const SpareStack spare;
}

void start_after_crash(std::vector<std::string> arguments) {
  // Never destroyed, since a crash of another thread may be reading one until the very end.
  static auto* const commands = new std::list<Command>;
  next_program = &commands->emplace_back(std::move(arguments));
  // A list leaves the other commands where they are. Older ones stay for a while, as a crashing
  // thread may just have fetched the pointer; with the ninth the first goes.
  if (commands->size() > 8) commands->pop_front();
}

void install_crash_report(const std::vector<std::string>& report_files) {
  const std::filesystem::path program = program_file();
  for (std::size_t i = 0; i < std::min(report_files.size(), std::size(prepared.report_files)); ++i) {
    const std::filesystem::path path = std::filesystem::absolute(resolve(report_files[i]));
    // For a program "game" this is "game.dmp" beside the report, and "game.prev.dmp" for the one
    // before.
    const std::filesystem::path dump = path.parent_path() / (program.stem().string() + ".dmp");
    std::snprintf(prepared.report_files[i], sizeof prepared.report_files[i], "%s", path.c_str());
    std::snprintf(prepared.dump_files[i], sizeof prepared.dump_files[i], "%s", dump.c_str());
    std::snprintf(prepared.old_dump_files[i], sizeof prepared.old_dump_files[i], "%s",
                  std::filesystem::path(dump).replace_extension(".prev.dmp").c_str());
  }
  std::snprintf(prepared.program, sizeof prepared.program, "%s", program.c_str());
  watch_this_thread();
  void* address;
  backtrace(&address, 1);  // its first call loads a library

  struct sigaction action {};
  action.sa_sigaction = report_crash;
  action.sa_flags = SA_SIGINFO | SA_ONSTACK;
  sigemptyset(&action.sa_mask);
  // A second crash of the same thread, in the report itself, then ends the process at once.
  for (const Cause& cause : causes) sigaddset(&action.sa_mask, cause.signal);
  for (const Cause& cause : causes) sigaction(cause.signal, &action, nullptr);
  const std::terminate_handler before = std::set_terminate(report_uncaught);
  // On a second installation the former handler is report_uncaught() itself, which would then call
  // itself without end.
  if (before != report_uncaught) prepared.terminate = before;
}

}  // namespace platform
