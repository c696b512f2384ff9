#include "framework/app/web_link.h"

#include <utility>

namespace Plim {

namespace {

constexpr std::uint32_t patience = 12000;

}  // namespace

void WebLink::Launch(std::string address, bool close_afterwards, std::uint32_t now) {
  address_ = std::move(address);
  close_afterwards_ = close_afterwards;
  launched_ = now;
}

WebLink::End WebLink::NoticeFocusLost() {
  return std::exchange(address_, {}).empty() ? End::none : End::arrived;
}

WebLink::End WebLink::NoticeTime(std::uint32_t now) {
  if (address_.empty() || now - launched_ <= patience) return End::none;
  address_.clear();
  return End::given_up;
}

}  // namespace Plim
