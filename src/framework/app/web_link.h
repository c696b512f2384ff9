#pragma once

#include <cstdint>
#include <string>

namespace Plim {

// A web address on its way to the player's browser. It counts as opened once the browser has taken the
// focus from this program.
class WebLink {
 public:
  // False when it can't be opened. One that is on its way already isn't opened twice.
  bool Launch(const std::string& address, bool close_afterwards, std::uint32_t now);
  // True when the program is to close now.
  bool NoticeFocusLost();
  // Gives up after a while.
  void Check(std::uint32_t now);

 private:
  std::string pending_;
  bool close_afterwards_ = false;
  std::uint32_t launched_ = 0;
};

}  // namespace Plim
