/*
 * Looks for a tracer in /proc/self/status, writes text straight to the stderr descriptor and turns
 * mangled C++ type names into readable ones.
 */
#include <cxxabi.h>
#include <unistd.h>

#include <cstdlib>
#include <memory>

#include "platform/files.h"
#include "platform/system.h"

namespace platform {

bool debugger_attached() {
  constexpr std::string_view label = "\nTracerPid:\t";
  const std::string status = read_file("/proc/self/status").value_or("");
  const std::size_t found = status.find(label);
  // An unreadable file gives an empty status, in which the label isn't found, so the answer is
  // false.
  return found != status.npos && status.compare(found + label.size(), 2, "0\n") != 0;
}

void debug_output(std::string_view text) {
  while (!text.empty()) {
    const ssize_t count = write(STDERR_FILENO, text.data(), text.size());
    if (count <= 0) return;
    // write may take only part of the text; the next round sends the rest.
    text.remove_prefix(static_cast<std::size_t>(count));
  }
}

std::string readable_type_name(const char* mangled) {
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr),
                                                    std::free);
  return name ? name.get() : mangled;
}

}  // namespace platform
