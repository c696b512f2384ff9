#include "framework/app/web_link.h"

#include <utility>

#include "platform/system.h"

namespace Plim {

namespace {

constexpr std::uint32_t patience = 12000;

}  // namespace

bool WebLink::IsPending(std::uint32_t now) const {
  return !address_.empty() && now - launched_ <= patience;
}

bool WebLink::Launch(const std::string& address, bool close_afterwards, std::uint32_t now) {
  if (IsPending(now) && address == address_) return true;
  address_ = platform::open_address(address) ? address : "";
  close_afterwards_ = close_afterwards;
  launched_ = now;
  return !address_.empty();
}

bool WebLink::NoticeFocusLost(std::uint32_t now) {
  const bool arrived = IsPending(now);
  address_.clear();
  return arrived && close_afterwards_;
}

}  // namespace Plim
