#pragma once

#include <cstdint>
#include <unordered_map>
#include <utility>
#include <vector>

namespace zarno::io {

// What the keys of a file stand for. This program's files count their keys up, so most lookups are one step
// into an array; older files have any numbers.
template <class Value>
class KeyMap {
 public:
  static constexpr std::uint32_t first_key = 2;

  const Value* find(std::uint32_t key) const {
    if (key - first_key < counted_.size()) return &counted_[key - first_key];
    const auto found = others_.find(key);
    return found == others_.end() ? nullptr : &found->second;
  }
  void add(std::uint32_t key, Value value) {
    if (key - first_key == counted_.size()) {
      counted_.push_back(std::move(value));
    } else {
      others_.emplace(key, std::move(value));
    }
  }

 private:
  std::vector<Value> counted_;
  std::unordered_map<std::uint32_t, Value> others_;
};

}  // namespace zarno::io
