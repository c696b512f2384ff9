#pragma once

// Text is UTF-8 everywhere; the few places that count characters take UTF-16. This pair converts between
// them. Numbers are written and read the same on every desktop, whatever its locale.

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Bytes that are no valid UTF-8 are taken as one character each, and half a surrogate pair keeps its place,
// so no text is lost.
std::u16string to_wide(std::string_view text);
std::string to_narrow(std::u16string_view text);

// In lower case, for comparing names whose letter case doesn't matter.
std::string fold_case(std::string_view text);

// The whole text must be the number: no blanks, no rest, no overflow, nothing infinite.
template <class Number>
std::optional<Number> parse_number(std::string_view text) {
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
  if constexpr (std::floating_point<Number>) {
    if (!std::isfinite(number)) return std::nullopt;
  }
  return number;
}

// The fewest digits that read back as the same number; an exponent only for the very large and very small.
std::string number_text(double value);
std::string number_text(float value);
template <std::integral Integer>
std::string number_text(Integer value) {
  return std::to_string(value);
}

}  // namespace platform
