#include "lib/io/written_objects.h"

#include <bit>
#include <utility>

namespace zarno::io {

std::size_t WrittenObjects::find_or_add(const std::shared_ptr<const Object>& object) {
  if (entries_.size() * 2 == slots_.size()) grow();
  // The whole object's address, whichever of its bases the pointer is to.
  const void* address = dynamic_cast<const void*>(object.get());
  Slot& slot = slot_for(address);
  if (!slot.address) {
    slot = {address, static_cast<std::uint32_t>(entries_.size())};
    entries_.push_back({object});
  }
  return slot.index;
}

// The one that has the address, or the free one where it belongs.
WrittenObjects::Slot& WrittenObjects::slot_for(const void* address) {
  // Objects lie at even distances; the upper bits of the product spread them over all slots.
  const std::size_t last = slots_.size() - 1;
  std::size_t at = reinterpret_cast<std::uintptr_t>(address) * 0x9E3779B97F4A7C15u >> std::countl_zero(last);
  while (slots_[at].address && slots_[at].address != address) at = (at + 1) & last;
  return slots_[at];
}

void WrittenObjects::grow() {
  const std::vector<Slot> old = std::exchange(slots_, std::vector<Slot>(slots_.size() * 2));
  for (const Slot& slot : old) {
    if (slot.address) slot_for(slot.address) = slot;
  }
}

}  // namespace zarno::io
