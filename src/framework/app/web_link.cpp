/*
 * Follows one launched address to its end; an empty address_ means that none is on its way, so
 * clearing it tells each end once.
 */
#include "framework/app/web_link.h"

#include <utility>

namespace Plim {

namespace {

constexpr std::uint32_t patience = 12000;
constexpr std::uint32_t patience_without_focus = 8000;

}  // namespace

void WebLink::Launch(std::string address, bool close_afterwards, std::uint32_t now) {
  address_ = std::move(address);
  close_afterwards_ = close_afterwards;
  launched_ = now;
}

WebLink::End WebLink::NoticeFocusLost() {
  return std::exchange(address_, {}).empty() ? End::none : End::arrived;
}

WebLink::End WebLink::NoticeTime(std::uint32_t now, bool has_focus) {
  // Unsigned subtraction stays right when the ticks wrap. After 9000 ticks a link counts as
  // arrived without focus, but still waits with it.
  if (address_.empty() || now - launched_ <= (has_focus ? patience : patience_without_focus))
    return End::none;
  address_.clear();
  return has_focus ? End::given_up : End::arrived;
}

}  // namespace Plim
