#pragma once

// What kinds of values the object streams take by themselves.

#include <concepts>
#include <string_view>
#include <type_traits>
#include <utility>

namespace zarno::io {

// Numbers stand in a file as they lie in memory. Mind `long` and `std::size_t`: 8 bytes.
template <class T>
concept PlainValue = std::is_arithmetic_v<T> && sizeof(T) <= 8;

// Vectors, lists, sets and maps.
template <class T>
concept Container = requires(T& items) {
  items.insert(items.end(), *items.begin());
}
&&!std::convertible_to<T, std::string_view>;

// What a container is read by, one at a time: a map's pairs with a key that can be written to.
template <class T>
struct ItemOf {
  using type = typename T::value_type;
};
template <class T>
requires requires {
  typename T::mapped_type;
}
struct ItemOf<T> {
  using type = std::pair<typename T::key_type, typename T::mapped_type>;
};

}  // namespace zarno::io
