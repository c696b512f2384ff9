/*
 * Turns the text of attributes into numbers, pairs and colours. Empty text gives no pair and no
 * colour.
 */
#include "vantel/skin/value_text.h"

#include <algorithm>

#include "lib/math/pair_text.h"
#include "platform/text.h"

namespace zarno::vantel {
// Each next() reads the number in front, limits it to 0 to 255 and moves `text` on, so the order
// of the calls matters. "300;-5;20" gives 255, 0 and 20, and alpha keeps what a new colour has.
Plim::Color parse_color(std::string_view text) {
  const auto next = [&text] {
    const int part = std::clamp(leading_number<int>(text), 0, 255);
    text = rest_of_list(text);
    return part;
  };
  Plim::Color color;
  color.red = next();
  color.green = next();
  color.blue = next();
  if (!text.empty()) color.alpha = next();
  return color;
}

template <>
std::optional<float> parse_value(std::string_view text) {
  return platform::parse_number<float>(text);
}

template <>
std::optional<int> parse_value(std::string_view text) {
  const std::optional<double> number = platform::parse_number<double>(text);
  // The limits apply before the fraction is cut off: 2147483647.9 still becomes 2147483647, while
  // 2147483648 gives none.
  if (!number || *number <= -2147483649.0 || *number >= 2147483648.0) return std::nullopt;
  return static_cast<int>(*number);
}

template <>
std::optional<math::Point2<int>> parse_value(std::string_view text) {
  if (text.empty()) return std::nullopt;
  return pair_from_text<math::Point2<int>>(text);
}

template <>
std::optional<math::Dimensions2<int>> parse_value(std::string_view text) {
  if (text.empty()) return std::nullopt;
  return pair_from_text<math::Dimensions2<int>>(text);
}

template <>
std::optional<Plim::Color> parse_value(std::string_view text) {
  if (text.empty()) return std::nullopt;
  return parse_color(text);
}

}  // namespace zarno::vantel
