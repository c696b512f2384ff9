#pragma once

// What kinds of values the object streams take by themselves.

#include <concepts>
#include <string_view>
#include <type_traits>
#include <utility>

namespace zarno::io {

// What stands in a file as it lies in memory: numbers, and records of nothing but numbers of one size that
// say `using StoredAsItLies = void;`. Mind `long` and `std::size_t`: 8 bytes.
template <class T>
concept PlainValue = (std::is_arithmetic_v<T> && sizeof(T) <= 8) || requires {
  typename T::StoredAsItLies;
};

// Vectors, lists, sets and maps.
template <class T>
concept Container = requires(T& items) {
  items.insert(items.end(), *items.begin());
}
&&!std::convertible_to<T, std::string_view>;

// Containers whose items can be copied all at once.
template <class T>
concept PlainArray = Container<T> && PlainValue<typename T::value_type> && requires(T& items) {
  { items.data() } -> std::same_as<typename T::value_type*>;
};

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
