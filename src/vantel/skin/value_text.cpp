#include "vantel/skin/value_text.h"

#include <algorithm>
#include <charconv>

#include "platform/text.h"

namespace zarno::vantel {
namespace {

template <class Number>
Number leading_number(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  if (text.starts_with('+')) text.remove_prefix(1);
  Number number{};
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

// What stands behind the first ';'.
std::string_view rest_of(std::string_view text) {
  const std::size_t separator = text.find(';');
  return separator == text.npos ? std::string_view() : text.substr(separator + 1);
}

}  // namespace

math::Point2<int> parse_int_pair(std::string_view text) {
  return {leading_number<int>(text), leading_number<int>(rest_of(text))};
}

math::Point2<float> parse_float_pair(std::string_view text) {
  return {leading_number<float>(text), leading_number<float>(rest_of(text))};
}

Plim::Color parse_color(std::string_view text) {
  const auto next = [&text] {
    const int part = std::clamp(leading_number<int>(text), 0, 255);
    text = rest_of(text);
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
  if (!number || *number <= -2147483649.0 || *number >= 2147483648.0) return std::nullopt;
  return static_cast<int>(*number);
}

template <>
std::optional<math::Point2<int>> parse_value(std::string_view text) {
  if (text.empty()) return std::nullopt;
  return parse_int_pair(text);
}

template <>
std::optional<math::Dimensions2<int>> parse_value(std::string_view text) {
  if (text.empty()) return std::nullopt;
  const math::Point2<int> pair = parse_int_pair(text);
  return math::Dimensions2<int>{pair.x, pair.y};
}

template <>
std::optional<Plim::Color> parse_value(std::string_view text) {
  if (text.empty()) return std::nullopt;
  return parse_color(text);
}

}  // namespace zarno::vantel
