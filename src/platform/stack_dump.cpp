/*
 * Writes a thread's registers, module list and stack to a file descriptor, in the raw layout that
 * describe_stack takes apart, with nothing but system calls and local buffers. call_stack puts
 * such a dump of its own thread into a memory file and has it described at once. On processors
 * other than x86-64 nothing is written, and call_stack gives an empty text.
 */
#include "platform/stack_dump.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <algorithm>
#include <string>

#include "platform/system.h"

namespace platform {
namespace {

constexpr std::uint64_t page = 4096;
constexpr std::uint64_t longest_stack = 64 * page;

// Past whoever watches over memory: all of the stack may be read here. False when some of it isn't there.
bool put(int file, const void* data, std::uint64_t size) {
  // The kernel answers with an error where memory isn't mapped, while touching it here would raise
  // a signal.
  return syscall(SYS_write, file, data, size) == static_cast<long>(size);
}

void copy_modules(int file) {
  const int modules = open("/proc/self/maps", O_RDONLY | O_CLOEXEC);
  char part[page];
  for (ssize_t size; (size = read(modules, part, sizeof part)) > 0;) {
    if (!put(file, part, static_cast<std::uint64_t>(size))) break;
  }
  close(modules);
  put(file, "", 1);
}

}  // namespace

#if defined(__x86_64__)
void write_stack_dump(int file, const ucontext_t& context) {
  // The context has its registers in another order; index 7 must stay the stack pointer and 16 the
  // place.
  constexpr int order[register_count] = {REG_RAX, REG_RDX, REG_RCX, REG_RBX, REG_RSI, REG_RDI,
                                         REG_RBP, REG_RSP, REG_R8,  REG_R9,  REG_R10, REG_R11,
                                         REG_R12, REG_R13, REG_R14, REG_R15, REG_RIP};
  Registers registers;
  for (int i = 0; i < register_count; ++i)
    registers[i] = static_cast<std::uint64_t>(context.uc_mcontext.gregs[order[i]]);
  put(file, registers, sizeof registers);
  copy_modules(file);
  const std::uint64_t begin = registers[stack_register];
  for (std::uint64_t at = begin; at < begin + longest_stack;) {
    // First up to the end of the page, so that a missing page costs nothing before it: at 0x1230
    // the piece is 0xdd0 bytes, then whole pages follow.
    const std::uint64_t size = page - at % page;
    if (!put(file, reinterpret_cast<const void*>(at), size)) break;
    at += size;
  }
}
#else
void write_stack_dump(int, const ucontext_t&) {}
#endif

std::string call_stack() {
  ucontext_t here;
  getcontext(&here);
  const int file = memfd_create("stack", MFD_CLOEXEC);
  write_stack_dump(file, here);
  std::string dump(static_cast<std::size_t>(std::max<off_t>(lseek(file, 0, SEEK_END), 0)), '\0');
  const ssize_t size = pread(file, dump.data(), dump.size(), 0);
  close(file);
  dump.resize(static_cast<std::size_t>(std::max<ssize_t>(size, 0)));
  const std::string stack = describe_stack(dump);
  return stack.substr(stack.find('\n') + 1);  // without this function
}

}  // namespace platform
