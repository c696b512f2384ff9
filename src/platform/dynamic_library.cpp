/*
 * Holds a shared library open for the object's lifetime; a failed load leaves a null handle, and
 * every lookup then gives null.
 */
#include <dlfcn.h>

#include "platform/system.h"

namespace platform {

DynamicLibrary::DynamicLibrary(const std::string& name)
    : handle_(dlopen(name.c_str(), RTLD_NOW | RTLD_LOCAL)) {}

DynamicLibrary::~DynamicLibrary() {
  if (handle_) dlclose(handle_);
}

void* DynamicLibrary::find(const char* name) const {
  return handle_ ? dlsym(handle_, name) : nullptr;
}

}  // namespace platform
