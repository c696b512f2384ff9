#pragma once

#include <cstddef>
#include <utility>
#include <vector>

#include "lib/random.h"

namespace zarno::game::logic {

// The index of one of `count` things; there must be one.
inline std::size_t random_index(std::size_t count) {
  return static_cast<std::size_t>(random_number()) % count;
}

// Takes the item out; the last one moves into its place. What is drawn later depends on this order.
template <class T>
T take_out(std::vector<T>& items, std::size_t index) {
  std::swap(items[index], items.back());
  T item = std::move(items.back());
  items.pop_back();
  return item;
}

// So many of the items, in the order in which they are drawn; all of them when there are fewer.
template <class T>
std::vector<T> choose_random(std::vector<T> items, int count) {
  std::vector<T> chosen;
  for (; count > 0 && !items.empty(); --count) chosen.push_back(take_out(items, random_index(items.size())));
  return chosen;
}

}  // namespace zarno::game::logic
