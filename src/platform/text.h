#pragma once

// Text is UTF-8 everywhere; the few places that count characters take UTF-16. This pair converts between
// them. Numbers are written and read the same on every desktop, whatever its locale.

#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Bytes that are no valid UTF-8 are taken as one character each, so no text is lost.
std::u16string to_wide(std::string_view text);
std::string to_narrow(std::u16string_view text);

// The whole text must be the number: no blanks, no rest, no overflow.
template <class Number>
std::optional<Number> parse_number(std::string_view text);

// The shortest text that reads back as the same number.
std::string number_text(double value);
std::string number_text(float value);
template <std::integral Integer>
std::string number_text(Integer value) {
  return std::to_string(value);
}

}  // namespace platform
