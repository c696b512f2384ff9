/*
 * Reads two numbers parted by a semicolon. A part that is missing, isn't a number or doesn't fit
 * the type becomes 0.
 */
#include "logic/xml_values.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>

namespace zarno::game::logic {
namespace {

template <class Number>
Number leading_number(std::string_view text) {
  // For blank text the search gives npos, which min cuts to the length.
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  // from_chars takes a minus sign but no plus.
  if (text.starts_with('+')) text.remove_prefix(1);
  Number number{};
  std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars also accepts "inf" and "nan".
  if constexpr (std::floating_point<Number>) return std::isfinite(number) ? number : 0;
  return number;
}

}  // namespace

template <class Number>
math::Vector2<Number> pair_from_text(std::string_view text) {
  const std::size_t separator = std::min(text.find(';'), text.size());
  // Without a semicolon the rest is empty, so "5" gives 5 and 0.
  const std::string_view rest = text.substr(separator);
  return {leading_number<Number>(text.substr(0, separator)),
          rest.empty() ? 0 : leading_number<Number>(rest.substr(1))};
}

template math::Vector2<int> pair_from_text(std::string_view text);
template math::Vector2<float> pair_from_text(std::string_view text);

math::Point2<float> point_from_text(std::string_view text) {
  // Fractions are cut off: "2.7;3" gives 2 and 3.
  const auto [x, y] = pair_from_text<int>(text);
  return {static_cast<float>(x), static_cast<float>(y)};
}

}  // namespace zarno::game::logic
