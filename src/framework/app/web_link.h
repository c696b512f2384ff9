#pragma once

#include <cstdint>
#include <string>

namespace Plim {

// A web address on its way to the player's browser. It has arrived once the browser takes the focus from this
// program, and is given up when that takes too long.
class WebLink {
 public:
  // False when it can't be opened. One that is on its way already isn't opened twice.
  bool Launch(const std::string& address, bool close_afterwards, std::uint32_t now);
  // True when the program is to close now.
  bool NoticeFocusLost(std::uint32_t now);

 private:
  bool IsPending(std::uint32_t now) const;

  std::string address_;
  bool close_afterwards_ = false;
  std::uint32_t launched_ = 0;
};

}  // namespace Plim
