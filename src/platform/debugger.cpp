/*
 * Looks for a tracer in /proc/self/status, raises a trap only when there is one, names the running
 * system and sends text to stderr.
 */
#include <sys/utsname.h>

#include <csignal>
#include <cstdio>
#include <fstream>
#include <string>

#include "platform/system.h"

namespace platform {

bool debugger_attached() {
  std::ifstream status("/proc/self/status");
  // Reading by whitespace makes the label and its number separate words; the number 0 means no
  // tracer.
  for (std::string field; status >> field;)
    if (field == "TracerPid:") return status >> field && field != "0";
  return false;
}

void break_into_debugger() {
  if (debugger_attached()) raise(SIGTRAP);
}

std::string system_name() {
  utsname system{};
  uname(&system);
  return std::string(system.sysname) + " " + system.release + " " + system.machine;
}

void debug_output(std::string_view text) {
  std::fwrite(text.data(), 1, text.size(), stderr);
}

}  // namespace platform
