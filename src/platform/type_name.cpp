/*
 * Turns a compiler's mangled type name into readable C++; a name that can't be demangled comes
 * back unchanged.
 */
#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "platform/system.h"

namespace platform {

std::string readable_type_name(const char* mangled) {
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr),
                                                    std::free);
  return name ? name.get() : mangled;
}

}  // namespace platform
