#pragma once

#include <cstdint>
#include <utility>

#include "lib/io/istream.h"

namespace zarno::game::core {

// Hands over the items of a saved container one by one, so that those before a damage aren't lost with it.
template <class Item, class Use>
void read_items(io::IStream& in, Use use) {
  for (std::uint32_t count = in.read_count(); count != 0 && in.good(); --count) {
    Item item{};
    in >> item;
    if (in.good()) use(std::move(item));
  }
}

}  // namespace zarno::game::core
