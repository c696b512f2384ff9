#pragma once

#include <string>
#include <vector>

#include "platform/window.h"

namespace Plim {

// How the accelerated device did in a test: known shapes and pictures are drawn by it and its pixels compared
// with those drawn in memory.
struct D3DTester {
  std::vector<std::string> failures;  // it draws wrongly, or there is none
  std::vector<std::string> warnings;  // it draws right, but slower than memory does

  bool Passed() const { return failures.empty(); }

  // The window must have no open display.
  static D3DTester Run(platform::Window& window);
};

}  // namespace Plim
