#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <string_view>
#include <type_traits>

namespace zarno {

// The number that the text begins with, blanks aside; 0 when it begins with none.
template <class Number>
Number leading_number(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  if (text.starts_with('+')) text.remove_prefix(1);
  Number number{};
  std::from_chars(text.data(), text.data() + text.size(), number);
  if constexpr (std::floating_point<Number>) return std::isfinite(number) ? number : 0;
  return number;
}

// What stands behind the first ';'.
inline std::string_view rest_of_list(std::string_view text) {
  const std::size_t separator = text.find(';');
  return separator == text.npos ? std::string_view() : text.substr(separator + 1);
}

// A point, offset or size as the game's files write it: "100;20". What isn't there is 0.
template <class Pair>
Pair pair_from_text(std::string_view text) {
  Pair pair;
  auto& [first, second] = pair;
  first = leading_number<std::remove_cvref_t<decltype(first)>>(text);
  second = leading_number<std::remove_cvref_t<decltype(second)>>(rest_of_list(text));
  return pair;
}

}  // namespace zarno
