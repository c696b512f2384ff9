#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

namespace Plim {

// Memory for many small things that go together. Nothing in it is destroyed, only the memory is given back.
class Arena {
 public:
  // Takes one block for what will probably be needed; what isn't used of it costs nothing.
  void reserve(std::size_t size) { add_block(size); }

  // Uninitialized.
  template <class Item>
  Item* allocate(std::size_t count) {
    static_assert(std::is_trivially_destructible_v<Item> && alignof(Item) <= alignment);
    const std::size_t size = (count * sizeof(Item) + alignment - 1) & ~(alignment - 1);
    if (size > free_) add_block(std::max(size, 2 * last_size_));
    free_ -= size;
    return reinterpret_cast<Item*>(std::exchange(next_, next_ + size));
  }

  std::string_view keep(std::string_view text) {
    char* const copy = allocate<char>(text.size());
    std::ranges::copy(text, copy);
    return {copy, text.size()};
  }

 private:
  static constexpr std::size_t alignment = alignof(void*);

  void add_block(std::size_t size) {
    blocks_.push_back(std::make_unique_for_overwrite<std::byte[]>(size));
    next_ = blocks_.back().get();
    free_ = last_size_ = size;
  }

  std::vector<std::unique_ptr<std::byte[]>> blocks_;
  std::byte* next_ = nullptr;
  std::size_t free_ = 0;
  std::size_t last_size_ = 2048;
};

}  // namespace Plim
