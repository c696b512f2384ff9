#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "lib/io/object.h"

namespace zarno::io {

// The objects that a stream has written, with the keys by which it refers to them.
class WrittenObjects {
 public:
  struct Entry {
    std::shared_ptr<const Object> object;  // kept, so that no other object can get its address
    std::uint32_t key = 0;                 // 0 until written
    std::uint32_t count_key = 0;           // the same for the count of its holders
  };

  // Where the object's entry is; a new one when it has none.
  std::size_t find_or_add(const std::shared_ptr<const Object>& object);
  // Valid until the next object is added.
  Entry& operator[](std::size_t index) { return entries_[index]; }

 private:
  struct Slot {
    const void* address = nullptr;  // null while free
    std::uint32_t index = 0;
  };
  Slot& slot_for(const void* address);
  void grow();

  std::vector<Entry> entries_;
  std::vector<Slot> slots_ = std::vector<Slot>(64);  // a power of two, at most half of them taken
};

}  // namespace zarno::io
