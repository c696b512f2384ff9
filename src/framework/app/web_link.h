#pragma once

#include <cstdint>
#include <string>

namespace Plim {

// A web address on its way to the player's browser. It has arrived once the browser takes the focus from this
// program, or when something else has had it for long enough, and is given up when that takes too long.
class WebLink {
 public:
  enum class End { none, arrived, given_up };

  // One that is on its way already isn't opened twice.
  bool IsOnItsWay(const std::string& address) const { return !address_.empty() && address == address_; }
  void Launch(std::string address, bool close_afterwards, std::uint32_t now);
  // Tells each end once.
  End NoticeFocusLost();
  End NoticeTime(std::uint32_t now, bool has_focus);
  // Whether the program is to close when the last one has arrived.
  bool ClosesProgram() const { return close_afterwards_; }

 private:
  std::string address_;
  bool close_afterwards_ = false;
  std::uint32_t launched_ = 0;
};

}  // namespace Plim
